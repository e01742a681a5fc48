/* The properties of a chart, by number: what QCnset, QCszset, QCvset, QCvsetcell and their getters address.
   The letters behind QCP_ tell the kind: n integer, f float, d double, sz text, rect rectangle; a second "a"
   an array, "sza" a list of texts. A colour is 0x00BBGGRR; 1 means transparent or as its surroundings. */
#ifndef QCPROPERTIES_H
#define QCPROPERTIES_H

enum {
    QCP_nOBJECTTYPE = 2100,              /* kind of chart, set by each constructor */
    QCP_szMAINTITLE = 2105,              /* title above the graph; name of the print job */
    QCP_nSCROLLCODE = 2106,              /* scroll code */
    QCP_nSCROLLPOS = 2107,               /* thumb position */
    QCP_nEXPORTFORMAT = 2108,            /* 0 metafile, 1 BMP, 2 JPEG, 3 PNG, 4 embedded object */
    QCP_nEXPORTDEST = 2109,              /* 0 clipboard, 1 file, 2 printer */
    QCP_szSUBTITLE = 2110,               /* line under it */
    QCP_szEXPORTFILE = 2111,             /* file name */
    QCP_nEXPORTUNITS = 2112,             /* 0 none, 1 millimetres, 2 inches, 3 points */
    QCP_szEXPORTWIDTH = 2113,            /* as typed */
    QCP_szEXPORTHEIGHT = 2114,           /* as typed */
    QCP_nSUBSETS = 2115,                 /* number of subsets */
    QCP_nGRIDNUMBERFIT = 2116,           /* least legible step 0-7 of the data-table font; 0 normal shrinking */
    /* Desk: bitmap handed in by the host, used before the named one; the chart deletes it */
    QCP_nDESKBITMAP = 2117,
    /* Axis band: bitmap handed in by the host, used before the named one; the chart deletes it */
    QCP_nGRAPHBITMAP = 2118,
    /* Table area: bitmap handed in by the host, used before the named one; the chart deletes it */
    QCP_nTABLEBITMAP = 2119,
    QCP_nPOINTS = 2120,                  /* points per subset */
    QCP_fGRIDNUMBERSIZE = 2121,          /* size from which the data-table font is fitted */
    /* Shadows of texts: 0 none, 1 while the label font is bold, 2 always */
    QCP_nTEXTSHADOWMODE = 2122,
    QCP_nTEXTSHADOWS = 2123,             /* dark texts cast a shadow too */
    /* Points along the slice outlines of the last pie image, while DataHotSpots is on; the second list
       stays empty */
    QCP_rectaPIEOUTLINE = 2124,
    QCP_szaSUBSETLABELS = 2125,          /* subset names */
    /* Points along the slice outlines of the last pie image, while DataHotSpots is on; the second list
       stays empty */
    QCP_rectaPIEOUTLINE2 = 2126,
    /* Mouse wheel: 0 subsets, 1 points, 2 ignored; a pie ignores it while this is not 0 */
    QCP_nWHEELZOOM = 2127,
    QCP_nKEYFLAGS = 2128,                /* keys held at the last mouse button */
    QCP_szaPOINTLABELS = 2130,           /* point names */
    QCP_szPRINTERDEVICE = 2131,          /* printer chosen last */
    QCP_szPRINTERDRIVER = 2132,          /* its driver */
    QCP_szPRINTERPORT = 2133,            /* its port */
    QCP_nTABLELEFT = 2134,               /* free position, window pixels */
    /* X, Y and Z values in single precision, one per cell; a pie keeps its values in X and the explode
       flags in Y */
    QCP_faXDATA = 2135,
    QCP_nTABLETOP = 2136,                /* free position, window pixels */
    QCP_nTABLEWIDTH = 2137,              /* width of that block in window pixels; 0 measured */
    QCP_nTABLETEXTBLOCK = 2138,          /* one block of wrapped text instead of a grid */
    QCP_nTABLEDRAGGABLE = 2139,          /* the user may drag it while it is free */
    /* X, Y and Z values in single precision, one per cell; a pie keeps its values in X and the explode
       flags in Y */
    QCP_faYDATA = 2140,
    /* 1 + index of the table that is moved, dragged at the left edge, dragged at the right edge */
    QCP_nDRAGTABLEMOVE = 2141,
    /* 1 + index of the table that is moved, dragged at the left edge, dragged at the right edge */
    QCP_nDRAGTABLESIZE = 2142,
    /* 1 + index of the table that is moved, dragged at the left edge, dragged at the right edge */
    QCP_nDRAGTABLEWIDTH = 2143,
    QCP_nTABLEFONTBOLD = 2144,           /* data-table font bold */
    /* Symbols in monochrome; set from ViewingStyle by ReinitializeCustoms */
    QCP_nMONOSYMBOLS = 2145,
    QCP_nTABLEFONTITALIC = 2146,         /* data-table font italic */
    QCP_nTABLEFONTUNDERLINE = 2147,      /* data-table font underlined */
    QCP_nEXPORTDPIX = 2148,              /* dots per inch for sized exports; 0 none */
    QCP_nEXPORTDPIY = 2149,              /* dots per inch for sized exports; 0 none */
    QCP_nPRINTSTYLE = 2150,              /* first choice of the print dialog */
    /* The same for sized images wider than 2000 pixels; 0 as BarShadeMinimum */
    QCP_nSIZEDBARSHADEMIN = 2151,
    /* A line segment takes the colour of its start point, not of its end */
    QCP_nPLOTLINEOPTION = 2152,
    /* Paint through a memory context; switched on with bitmap and gradient styles */
    QCP_nDOUBLEBUFFER = 2155,
    QCP_nPRINTFLAG = 2160,               /* handed to the print, progress and text-export dialogs */
    QCP_nALLOWCUSTOMIZE = 2165,          /* the sheet may open: menu, space bar, double click */
    QCP_nALLOWEXPORT = 2170,             /* export, print and text export may open */
    QCP_nALLOWMAXIMIZE = 2175,           /* the maximized view may open */
    QCP_nALLOWPOPUP = 2180,              /* the menu exists */
    QCP_nHITANNOTATION = 2182,           /* its index */
    QCP_nCLIENTWIDTH = 2183,             /* computed: client width, or image width without a window */
    QCP_nCLIENTHEIGHT = 2184,            /* computed: client height, or image height without a window */
    /* 0 reports only, 1 mouse and keys, 2 mouse only, 3 keys only; else 1 at Reinitialize */
    QCP_nINTERACTION = 2185,
    QCP_dwaSUBSETCOLORS = 2190,          /* colour of each subset in colour */
    QCP_dwaSUBSETSHADES = 2195,          /* grey of each subset in monochrome, taken in drawing order */
    QCP_nPAGEWIDTH = 2200,               /* width of the page; 0 gives diagnostic 50003 */
    QCP_nPAGEHEIGHT = 2205,              /* height of the page; 0 gives diagnostic 50004 */
    QCP_rectDESIGNRECT = 2210,           /* the chart's place on it */
    /* The user changed the chart through a dialog, the menu or by scrolling */
    QCP_nUSERCHANGED = 2215,
    QCP_nDIALOGOPEN = 2220,              /* a modal dialog is running */
    QCP_nUSECUSTOMSET = 2225,            /* 0 the default set is in effect, 1 the custom set */
    QCP_nVIEWINGSTYLE = 2230,            /* default set: 0 colour, 1 monochrome, 2 monochrome with symbols */
    QCP_nVIEWINGSTYLE2 = 2235,           /* custom set: 0 colour, 1 monochrome, 2 monochrome with symbols */
    QCP_nDATASHADOWS = 2240,             /* default set: 0 off, 1 shadow, 2 3-D */
    QCP_nDATASHADOWS2 = 2245,            /* custom set: 0 off, 1 shadow, 2 3-D */
    QCP_nMONODESKBACK = 2250,            /* default set, monochrome: around the graph */
    QCP_nMONODESKFORE = 2255,            /* default set, monochrome: texts around the graph */
    QCP_nMONOSHADOW = 2260,              /* default set, monochrome: drop shadows */
    QCP_nMONOGRAPHFORE = 2265,           /* default set, monochrome: texts and lines inside the graph */
    QCP_nMONOGRAPHBACK = 2270,           /* default set, monochrome: graph area */
    QCP_nMONOTABLEFORE = 2275,           /* default set, monochrome: data-table area, lines and texts */
    QCP_nMONOTABLEBACK = 2280,           /* default set, monochrome: data-table area */
    QCP_nMONODESKBACK2 = 2285,           /* custom set, monochrome: around the graph */
    QCP_nMONODESKFORE2 = 2290,           /* custom set, monochrome: texts around the graph */
    QCP_nMONOSHADOW2 = 2295,             /* custom set, monochrome: drop shadows */
    QCP_nMONOGRAPHFORE2 = 2300,          /* custom set, monochrome: texts and lines inside the graph */
    QCP_nMONOGRAPHBACK2 = 2305,          /* custom set, monochrome: graph area */
    QCP_nMONOTABLEFORE2 = 2310,          /* custom set, monochrome: data-table area, lines and texts */
    QCP_nMONOTABLEBACK2 = 2315,          /* custom set, monochrome: data-table area */
    QCP_nDESKBACK = 2320,                /* default set, colour: around the graph */
    /* Directions tried for a label, in degrees, clockwise from the right */
    QCP_naLABELANGLES = 2321,
    QCP_nLABELROUNDS = 2322,             /* how often the search widens; kept within 0-100 */
    QCP_naLABELAVOIDSUBSETS = 2323,      /* subsets whose points and lines later labels avoid */
    QCP_nCLICKCLEARSHIT = 2324,          /* the user may drag graph annotations */
    QCP_nDESKFORE = 2325,                /* default set, colour: texts around the graph */
    QCP_nSHADOWCOLOR = 2330,             /* default set, colour: drop shadows */
    QCP_nGRAPHFORE = 2335,               /* default set, colour: texts and lines inside the graph */
    QCP_nGRAPHBACK = 2340,               /* default set, colour: graph area */
    QCP_nTABLEFORE = 2345,               /* default set, colour: data-table area, lines and texts */
    QCP_nTABLEBACK = 2350,               /* default set, colour: data-table area */
    QCP_nDESKBACK2 = 2355,               /* custom set, colour: around the graph */
    QCP_nDESKFORE2 = 2360,               /* custom set, colour: texts around the graph */
    QCP_nSHADOWCOLOR2 = 2365,            /* custom set, colour: drop shadows */
    QCP_nGRAPHFORE2 = 2370,              /* custom set, colour: texts and lines inside the graph */
    QCP_nGRAPHBACK2 = 2375,              /* custom set, colour: graph area */
    QCP_nTABLEFORE2 = 2380,              /* custom set, colour: data-table area, lines and texts */
    QCP_nTABLEBACK2 = 2385,              /* custom set, colour: data-table area */
    QCP_nDESKBACKNOW = 2390,             /* around the graph */
    QCP_nDESKFORENOW = 2395,             /* texts around the graph */
    QCP_nSHADOWNOW = 2400,               /* drop shadows */
    QCP_nGRAPHFORENOW = 2405,            /* texts and lines inside the graph */
    QCP_nGRAPHBACKNOW = 2410,            /* graph area */
    QCP_nTABLEFORENOW = 2415,            /* data-table area, lines and texts */
    QCP_nTABLEBACKNOW = 2420,            /* data-table area */
    QCP_nPRECISION = 2425,               /* default set: decimals of data values, 0-7 */
    QCP_nPRECISION2 = 2430,              /* custom set: decimals of data values, 0-7 */
    QCP_nMAXPRECISION = 2431,            /* most decimals that menu and setters allow */
    QCP_nFONTSIZE = 2435,                /* default set: 0 large, 1 medium, 2 small; 3-7 accepted */
    QCP_nFONTSIZE2 = 2440,               /* custom set: 0 large, 1 medium, 2 small; 3-7 accepted */
    QCP_szMAINTITLEFONT = 2445,          /* default set, main title: face name */
    QCP_nMAINTITLEBOLD = 2450,           /* default set, main title: weight 800 instead of 400 */
    QCP_nMAINTITLEITALIC = 2455,         /* default set, main title: italic */
    QCP_nMAINTITLEUNDERLINE = 2460,      /* default set, main title: underlined */
    QCP_szMAINTITLEFONT2 = 2465,         /* custom set, main title: face name */
    QCP_nMAINTITLEBOLD2 = 2470,          /* custom set, main title: weight 800 instead of 400 */
    QCP_nMAINTITLEITALIC2 = 2475,        /* custom set, main title: italic */
    QCP_nMAINTITLEUNDERLINE2 = 2480,     /* custom set, main title: underlined */
    QCP_szSUBTITLEFONT = 2485,           /* default set, subtitle: face name */
    QCP_nSUBTITLEBOLD = 2490,            /* default set, subtitle: weight 800 instead of 400 */
    QCP_nSUBTITLEITALIC = 2495,          /* default set, subtitle: italic */
    QCP_nSUBTITLEUNDERLINE = 2500,       /* default set, subtitle: underlined */
    QCP_szSUBTITLEFONT2 = 2505,          /* custom set, subtitle: face name */
    QCP_nSUBTITLEBOLD2 = 2510,           /* custom set, subtitle: weight 800 instead of 400 */
    QCP_nSUBTITLEITALIC2 = 2515,         /* custom set, subtitle: italic */
    QCP_nSUBTITLEUNDERLINE2 = 2520,      /* custom set, subtitle: underlined */
    QCP_szLABELFONT = 2525,              /* default set, labels: face name */
    QCP_nLABELBOLD = 2530,               /* default set, labels: weight 800 instead of 400 */
    QCP_nLABELITALIC = 2535,             /* default set, labels: italic */
    QCP_nLABELUNDERLINE = 2540,          /* default set, labels: underlined */
    QCP_szLABELFONT2 = 2545,             /* custom set, labels: face name */
    QCP_nLABELBOLD2 = 2550,              /* custom set, labels: weight 800 instead of 400 */
    QCP_nLABELITALIC2 = 2555,            /* custom set, labels: italic */
    QCP_nLABELUNDERLINE2 = 2560,         /* custom set, labels: underlined */
    QCP_szTABLEFONT = 2565,              /* default set: face of the data table */
    QCP_szTABLEFONT2 = 2570,             /* custom set: face of the data table */
    QCP_nPERSISTENTDC = 2574,            /* that context survives between paints */
    QCP_nMEMBITMAP = 2575,               /* its bitmap */
    QCP_nMEMDC = 2580,                   /* the context */
    QCP_nSUBSETLABELHOTSPOTS = 2600,     /* subset labels, in the legend and elsewhere */
    QCP_nPOINTLABELHOTSPOTS = 2605,      /* point labels */
    QCP_structHOTSPOT = 2610,            /* what the last hit test found; type 0 nothing */
    QCP_structLASTKEY = 2612,            /* last key press */
    QCP_nAUTOREBUILD = 2615,             /* painting and QCgetmeta rebuild a marked chart */
    QCP_nRESERVED2616 = 2616,            /* stored, streamed and read back */
    /* 0 off, 1 line at the point, 2 cross-hair, 3 box, 4 line and free height, 5 free cross-hair, 6
       vertical line, 7 horizontal line */
    QCP_nCURSORMODE = 2617,
    QCP_nCURSORSUBSET = 2618,            /* subset number; modes 4, 5, 7: window y */
    QCP_nCURSORPOINT = 2619,             /* point number; modes 5, 6: window x */
    QCP_nCURSORPROMPT = 2620,            /* 0 none, 1 X, 2 Y, 3 both */
    QCP_nMOUSEPROMPT = 2621,             /* a prompt for the point under the mouse */
    QCP_nMOUSECURSORMOVES = 2622,        /* clicks and mouse moves place the cursor */
    QCP_nALLOWANNOTATIONS = 2623,        /* menu and sheet offer showing and hiding annotations */
    QCP_naLEGENDSUBSETS = 2624,          /* subsets with an entry, in order; empty all; first entry -1 none */
    QCP_naEXTRALEGENDTYPES = 2625,       /* their samples; 1000 and above: of the right scale */
    QCP_szaEXTRALEGENDTEXTS = 2626,      /* texts of the host's own entries */
    QCP_dwaEXTRALEGENDCOLORS = 2627,     /* their colours */
    QCP_nFIRSTSUBSET = 2628,             /* 1-based position of the first subset shown while subsets scroll */
    QCP_nDEBUGOUTPUT = 2629,             /* library-wide: DiagnosticsEnabled; any chart serves */
    QCP_szaTOPTITLELINES = 2630,         /* further lines above and below the graph */
    QCP_szaBOTTOMTITLELINES = 2631,      /* further lines above and below the graph */
    QCP_nREPAINTRECT = 2632,             /* the focus frame is painted; repaints keep its pixel */
    QCP_fTEXTSCALE = 2634,               /* size of all texts */
    QCP_fMAINTITLESIZE = 2635,           /* size of the main title */
    QCP_nSUBSETBYPOINT = 2636,           /* cell order: 1 subset x points + point, 0 point x subsets + subset */
    QCP_structLASTMOUSE = 2637,          /* last mouse position, client pixels */
    QCP_nRESERVED2638 = 2638,            /* stored, streamed and read back */
    QCP_nMENUVIEWSTYLE = 2640,           /* submenu: colour, monochrome, symbols */
    QCP_nMENUFONTSIZE = 2641,            /* submenu: large, medium, small */
    QCP_nMENUPRECISION = 2642,           /* submenu: decimals */
    QCP_nMENUSHADOWS = 2643,             /* submenu: off, shadow, 3-D */
    QCP_nMENUSEPARATOR = 2654,           /* line before the dialog entries */
    QCP_nMENUMAXIMIZE = 2655,            /* also needs AllowMaximize */
    QCP_nMENUCUSTOMIZE = 2656,           /* also needs AllowCustomize */
    QCP_nMENUEXPORT = 2657,              /* also needs AllowExport */
    QCP_nMENUHELP = 2658,                /* not while NoHelp is set */
    QCP_nMENUBORDER = 2659,              /* submenu: border of the graph */
    QCP_nMENULEGEND = 2660,              /* hide or show the legend */
    QCP_nMENULEGENDSTYLE = 2661,         /* submenu: place and form of the legend */
    QCP_nMENUTABLES = 2662,              /* show table annotations */
    QCP_nMENUAXISSTYLE = 2663,           /* grouped or separated axes */
    QCP_nMENUFIXEDFONT = 2664,           /* inside the font-size menu */
    QCP_nSHOWTABLES = 2665,              /* master switch */
    QCP_nSHOWLEGEND = 2666,              /* the legend is shown */
    QCP_naCUSTOMMENUSTATE = 2667,        /* 0 enabled, 1 greyed, 2 not shown */
    QCP_naCUSTOMMENUCHECK = 2668,        /* 1 shows a check mark */
    QCP_naCUSTOMMENULOCATION = 2669,     /* place of each menu */
    QCP_szaCUSTOMMENUTEXT = 2670,        /* with separators: a submenu title and its items */
    QCP_nMENUQUICKSTYLE = 2671,          /* inside the viewing-style menu */
    QCP_nQUICKSTYLE = 2672,              /* quick style 0-12 applied last; setting it applies the style */
    QCP_nMENUEXTENDYTICKS = 2673,        /* inside the grid menu */
    QCP_nMENUEXTENDPOLAR = 2674,         /* SGraph and PGraph */
    QCP_nCUSTOMMENU = 2675,              /* its menu */
    QCP_nCUSTOMMENUITEM = 2676,          /* its item */
    QCP_nSTOPPLOTTING = 2677,            /* not 0 stops the plotting loops; cleared at the end of a build */
    /* 0 free, 1 tries four corners, 2 above right, 3 above left, 4 below left, 5 below right */
    QCP_nANNOTATIONNOOVERLAP = 2678,
    QCP_nPIESHADOWX = 2679,              /* shift across, used while Layers is above 1 */
    QCP_nPIESHADOWY = 2680,              /* shift down */
    QCP_nPIESHADOWLAYERS = 2681,         /* 1 one black shadow; more: each layer darker than the one before */
    QCP_nPIESHADOWWIDTH = 2682,          /* pen width of the first layer */
    QCP_nRESERVED2683 = 2683,            /* stored, streamed and read back */
    QCP_nRESERVED2684 = 2684,            /* stored, streamed and read back */
    QCP_nRESERVED2685 = 2685,            /* stored, streamed and read back */
    QCP_nJPEGQUALITY = 2686,             /* for the JPEG writer */
    QCP_nDESKGRADSTART = 2687,           /* desk: colour at the start; equal colours paint a solid fill */
    QCP_nDESKGRADEND = 2688,             /* desk: colour at the end */
    QCP_nDESKGRADSTYLE = 2689,           /* desk: 0 none, 1 vertical, other values horizontal */
    /* Desk: 1700-1710: that bitmap of the resources; anything else a file path; a new name forgets the
       loaded bitmap */
    QCP_szDESKBMPFILE = 2690,
    /* Desk: 0 none, 2 tiled, 3-9 unscaled at a fixed place, other values stretched */
    QCP_nDESKBMPSTYLE = 2691,
    QCP_nGRAPHGRADSTART = 2692,          /* axis band: colour at the start; equal colours paint a solid fill */
    QCP_nGRAPHGRADEND = 2693,            /* axis band: colour at the end */
    QCP_nGRAPHGRADSTYLE = 2694,          /* axis band: 0 none, 1 vertical, other values horizontal */
    /* Axis band: 1700-1710: that bitmap of the resources; anything else a file path; a new name forgets
       the loaded bitmap */
    QCP_szGRAPHBMPFILE = 2695,
    /* Axis band: 0 none, 2 tiled, 3-9 unscaled at a fixed place, other values stretched */
    QCP_nGRAPHBMPSTYLE = 2696,
    QCP_nTABLEAREAGRADSTART = 2697,      /* table area: colour at the start; equal colours paint a solid fill */
    QCP_nTABLEAREAGRADEND = 2698,        /* table area: colour at the end */
    QCP_nTABLEAREAGRADSTYLE = 2699,      /* table area: 0 none, 1 vertical, other values horizontal */
    /* Table area: 1700-1710: that bitmap of the resources; anything else a file path; a new name forgets
       the loaded bitmap */
    QCP_szTABLEBMPFILE = 2700,
    /* Table area: 0 none, 2 tiled, 3-9 unscaled at a fixed place, other values stretched */
    QCP_nTABLEAREABMPSTYLE = 2701,
    QCP_nMENUBITMAPSTYLES = 2702,        /* inside the viewing-style menu */
    /* Bitmaps, gradients and shadows are painted at all; quick styles choose their variants by it */
    QCP_nBITMAPGRADIENTSTYLES = 2703,
    /* In a chart shown by the maximized view: that dialog; Esc closes it */
    QCP_nMAXIMIZEDWINDOW = 2704,
    /* Printing style: 0 not offered, 1 starts as the chart, 2 starts in monochrome */
    QCP_nPRINTSTYLECHOICE = 2705,
    /* X, Y and Z values in single precision, one per cell; a pie keeps its values in X and the explode
       flags in Y */
    QCP_faZDATA = 2900,
    QCP_nIMAGEDIRTY = 2905,              /* the image is newer than MemoryDC */
    QCP_nALLOWUNDOZOOMKEY = 2910,        /* the chart takes the U key from the dialog it lies in */
    /* Window that gets focus, repaints and scroll bars in the chart's place */
    QCP_nALTTARGETWINDOW = 2915,
    QCP_nPAINTING = 2916,                /* the paint handler runs and is not entered again */
    QCP_nCURSORSTYLE = 2917,             /* over the chart */
    QCP_nCURSORA = 2918,                 /* while a zoom box is drawn */
    QCP_nCURSORHOT = 2919,               /* over hot spots */
    QCP_nCURSORB = 2920,                 /* while the zoom box is too small */
    QCP_nEDITDEFAULTSET = 2921,          /* 1 user changes go into the default set, 0 into the custom set */
    QCP_nNOHELP = 2922,                  /* no help entry in the menu, no help button in dialogs */
    QCP_szHELPFILE = 2923,               /* opened by the help command; restored when empty */
    QCP_nMAINTITLEHOTSPOT = 2924,        /* main title and subtitle */
    QCP_nSUBTITLEHOTSPOT = 2925,         /* extra title lines above the graph */
    QCP_nTITLEROWHOTSPOT = 2926,         /* extra title lines below the graph */
    QCP_nCHARSET = 2927,                 /* character set of the fonts; 128 and 134 have two-byte month names */
    QCP_nRESERVED2928 = 2928,            /* stored, streamed and read back */
    /* Pages of the sheet: General, Plot, Subsets, Points, Font, Color, pie General, Slices, 3-D General,
       3-D More, Style, Axis */
    QCP_nPAGE2930 = 2930,
    /* Pages of the sheet: General, Plot, Subsets, Points, Font, Color, pie General, Slices, 3-D General,
       3-D More, Style, Axis */
    QCP_nPAGE2931 = 2931,
    /* Pages of the sheet: General, Plot, Subsets, Points, Font, Color, pie General, Slices, 3-D General,
       3-D More, Style, Axis */
    QCP_nPAGE2932 = 2932,
    /* Pages of the sheet: General, Plot, Subsets, Points, Font, Color, pie General, Slices, 3-D General,
       3-D More, Style, Axis */
    QCP_nPAGE2933 = 2933,
    /* Pages of the sheet: General, Plot, Subsets, Points, Font, Color, pie General, Slices, 3-D General,
       3-D More, Style, Axis */
    QCP_nPAGE2934 = 2934,
    /* Pages of the sheet: General, Plot, Subsets, Points, Font, Color, pie General, Slices, 3-D General,
       3-D More, Style, Axis */
    QCP_nPAGE2935 = 2935,
    /* Pages of the sheet: General, Plot, Subsets, Points, Font, Color, pie General, Slices, 3-D General,
       3-D More, Style, Axis */
    QCP_nPAGE2936 = 2936,
    /* Pages of the sheet: General, Plot, Subsets, Points, Font, Color, pie General, Slices, 3-D General,
       3-D More, Style, Axis */
    QCP_nPAGE2937 = 2937,
    QCP_nFIXEDFONT = 2938,               /* texts keep their size in device pixels */
    QCP_nCURSORC = 2939,                 /* over a separator */
    QCP_naSUBSETHATCH = 2940,            /* fill of each subset: 0-5 a hatch, other values solid */
    QCP_nBAROUTLINECOLOR = 2941,         /* background behind hatches; -1 graph background */
    QCP_nNOAXISEXPONENT = 2942,          /* axis numbers are not divided by a power of ten */
    QCP_nBORDERSTYLE = 2943,             /* border of the graph: 0 shadow, 1 line, 2 none, 3 inset */
    QCP_nCLIPDATA = 2944,                /* data is not clipped to its axis band */
    QCP_fTOPTITLELINESIZE = 2945,        /* height of such a line, in text heights */
    QCP_fBOTTOMTITLELINESIZE = 2946,     /* height of such a line, in text heights */
    QCP_fAXISLABELSIZE = 2947,           /* size of axis numbers and point labels */
    QCP_fCURSORPROMPTSIZE = 2948,        /* size of cursor and mouse prompts */
    QCP_fAXISTITLESIZE = 2949,           /* size of axis titles */
    /* The character that splits menu texts, titles, labels and number templates; 124 is the vertical bar */
    QCP_nLINEBREAKCHAR = 2950,
    QCP_nTABLEROWS = 2951,               /* 0 hides the table */
    QCP_nTABLECOLUMNS = 2952,            /* 0 hides the table */
    QCP_naTABLECELLKINDS = 2953,         /* 0 text, else the code of a legend sample */
    QCP_szaTABLECELLTEXTS = 2954,        /* text of each cell */
    QCP_dwaTABLECELLCOLORS = 2955,       /* colour of text or sample; 1 default */
    QCP_naTABLECELLHOTSPOTS = 2956,      /* the cell is a hot spot */
    QCP_nTABLEHEADERROWS = 2957,         /* leading rows that are headers */
    QCP_nTABLEHEADERCOLUMN = 2958,       /* column 0 is a header */
    QCP_naTABLECOLUMNWIDTHS = 2959,      /* least width of each column, in X characters */
    QCP_nTABLEVERTHEADER = 2960,         /* one header row written 1 upward, 2 downward */
    /* Where it stands: 0-7 around the graph, 8-15 inside, 16 free, 100 and above by axes */
    QCP_nTABLELOCATION = 2961,
    QCP_nTABLEBORDER = 2962,             /* 0 shadow, 1 line, 2 none, 3 inset */
    QCP_nTABLEOPTION2 = 2963,            /* 1 the colour of its place */
    QCP_nTABLEOPTION3 = 2964,            /* texts and lines; 1 the colour of its place */
    QCP_nTABLETEXTSIZE = 2965,           /* text size in percent of the chart text */
    /* Modulo 100: 8 and 9 columns follow the points; 0, 4, 8, 9 a text block takes the graph's width; 100
       and above the width of the table before */
    QCP_nTABLETYPE = 2966,
    QCP_nTABLEOPTION4 = 2967,            /* 0 none, 1 between columns, 2 between rows, 3 both */
    QCP_nTABLESHOW = 2968,               /* the table exists and is shown */
    QCP_naTABLECELLJUSTIFY = 2969,       /* 0 left, 1 centred, 2 right */
    QCP_szTABLEFONTFACE = 2970,          /* face of the cells */
    QCP_szaTABLECELLFONTS = 2971,        /* face of each cell; empty FontFace */
    QCP_nSYMBOLOPTION = 2972,            /* kept for hosts and states; nothing reads it */
    /* Line samples are real lines instead of rows of small boxes; also in tables */
    QCP_nTABLEWIDECODES = 2973,
    QCP_nTABLENARROWSYMBOLS = 2974,      /* symbol samples have no box behind them; also in tables */
    /* 0 label under its sample, 1 beside it, 2 and 4 inside each axis band, 3 outside, 5 one column a band */
    QCP_nLEGENDSTYLE = 2975,
    QCP_nRESERVED2976 = 2976,            /* stored, streamed and read back */
    QCP_nWORKINGTABLE = 2977,            /* table that the per-table properties address, 0-19 */
    QCP_nMODALDIALOGS = 2978,            /* dialogs are modal and the chart acts after them */
    QCP_nDIALOGSTOPMOST = 2979,          /* modeless dialogs stay on top */
    QCP_nCLOSEONDEACTIVATE = 2980,       /* modeless dialogs close when they lose activation */
    /* Button that ended or applied the sheet, or result of a modal export dialog */
    QCP_nDIALOGRESULT = 2981,
    QCP_nLEGENDNUDGEX = 2982,            /* moves the grid edge and a legend there */
    QCP_nLEGENDNUDGEY = 2983,            /* moves the grid edge and a legend there */
    QCP_nGRAPHNUDGEX = 2984,             /* at the top */
    QCP_nGRAPHNUDGEY = 2985,             /* at the bottom */
    /* Eight prefixes for 10^-12 to 10^12, each with a blank; at most 16 characters */
    QCP_szUNITPREFIXES = 2986,
    QCP_szXAXISTITLE = 3000,             /* bottom X: axis title */
    /* Number of subsets on each axis, in axis order; empty: one axis with all; at most six entries */
    QCP_naAXISSUBSETS = 3001,
    QCP_naGRAPHANNOTAXIS = 3002,         /* axis of each graph annotation; missing 0 */
    /* Horizontal lines: lines: axis number; of vertical lines only kept in the stream */
    QCP_naHORZLINEANNOTAXIS = 3003,
    /* Vertical lines: lines: axis number; of vertical lines only kept in the stream */
    QCP_naVERTLINEANNOTAXIS = 3004,
    QCP_szYAXISTITLE = 3005,             /* left scale: axis title */
    /* Axis that the per-axis properties address; 0 again at ReinitializeCustoms; not in the stream */
    QCP_nWORKINGAXIS = 3006,
    /* Height share of each axis (or group), from the host; shares 0.05-0.95, sum 0.99-1.01 */
    QCP_faAXISPROPORTIONS = 3007,
    QCP_naEXTRALEGENDAXIS = 3008,        /* axis of each legend entry of the host; missing 0 */
    QCP_nLOGDECADETICKS = 3009,          /* logarithmic axes step by decades */
    QCP_nLIMITZONES = 3010,              /* 0 none, 1 upper, 2 lower, 3 both; 0 with more than one axis */
    QCP_nCOMPARISONMETHOD = 3011,        /* default set: method of its comparison subsets */
    QCP_nCOMPARISONMETHOD2 = 3012,       /* custom set: method of its comparison subsets */
    QCP_daXDATA = 3013,                  /* values in double precision */
    QCP_daYDATA = 3014,                  /* values in double precision */
    QCP_dUPPERLIMIT = 3015,              /* upper zone: where it begins */
    QCP_nDOUBLEXDATA = 3016,             /* X values are in XDataD */
    QCP_nDOUBLEYDATA = 3017,             /* Y values are in YDataD */
    QCP_nDATETIMEMODE = 3018,            /* X values are serial dates of this convention (1-3); 0 numbers */
    /* Bar width in point spacings; 0 automatic; else kept within 0.25-1.5 */
    QCP_dBARWIDTH = 3019,
    QCP_dLOWERLIMIT = 3020,              /* lower zone: where it begins */
    QCP_nHIGHLOWTYPE = 3021,             /* by axis: 1-2 high/low, 3 with close, 4 with open, 5 candle stick */
    QCP_nALLOWBAR = 3022,                /* bars */
    QCP_structPIXELVALUES = 3023,        /* last window position converted into graph values */
    QCP_daAPPENDYDATA = 3024,            /* values in double precision */
    QCP_szUPPERZONETEXT = 3025,          /* upper zone: caption */
    QCP_nSWAPYSIDES = 3026,              /* left and right scales change sides */
    /* Left scale: 0 ticks, numbers, title; 1 no numbers; 2 no title; 3 ticks only; 4 title only; 5 hidden;
       6 numbers at the graph edge (Y) */
    QCP_nYAXISFORM = 3027,
    /* Right scale: 0 ticks, numbers, title; 1 no numbers; 2 no title; 3 ticks only; 4 title only; 5
       hidden; 6 numbers at the graph edge (Y) */
    QCP_nRIGHTYAXISFORM = 3028,
    /* Bottom X: 0 ticks, numbers, title; 1 no numbers; 2 no title; 3 ticks only; 4 title only; 5 hidden; 6
       numbers at the graph edge (Y) */
    QCP_nXAXISFORM = 3029,
    QCP_szLOWERZONETEXT = 3030,          /* lower zone: caption */
    QCP_nGRIDLINESTYLE = 3032,           /* 0 thin, 1 thick, 2 dotted, 3 dashed, 4 one pixel */
    /* Left scale: numbers with the sign reversed; bottom X of a PGraph: angles run clockwise */
    QCP_nNEGATEYLABELS = 3033,
    /* Right scale: numbers with the sign reversed; bottom X of a PGraph: angles run clockwise */
    QCP_nNEGATERIGHTYLABELS = 3034,
    QCP_nYEXPONENTSET = 3035,            /* left scale: forced power of ten; 0 none */
    QCP_nYAXISTITLECOLOR = 3036,         /* left scale: numbers and title; 1 desk foreground */
    QCP_nRIGHTYAXISTITLECOLOR = 3037,    /* right scale: numbers and title; 1 desk foreground */
    QCP_nXAXISTITLECOLOR = 3038,         /* bottom X: numbers and title; 1 desk foreground */
    QCP_nYEXPONENT = 3040,               /* left scale: power of ten in effect */
    QCP_fSPARE1 = 3041,                  /* stored, streamed and read back */
    QCP_fLEGENDSIZE = 3042,              /* size of the legend texts */
    QCP_nEXTENDYTICKS = 3043,            /* left scale: minor ticks run across the graph as grid lines */
    QCP_nEXTENDRIGHTYTICKS = 3044,       /* right scale: minor ticks run across the graph as grid lines */
    QCP_nYSCALE = 3045,                  /* left scale: 0 automatic, 1 linear, 2 logarithmic */
    /* Line between axes: 0 none, 1 thin, 2 thick, 3 double, 4 also repeats the X ticks; PGraph: screen
       angle of data angle 0, degrees */
    QCP_nAXISSEPARATOR = 3046,
    QCP_nZOOMWORK1 = 3047,               /* axis that holds the upper corner of the box */
    QCP_nZOOMWORK2 = 3048,               /* axis that holds its lower corner */
    /* Room left for the graph; titles, tables, legend and axes narrow it */
    QCP_rectGRAPHPIXELS = 3049,
    /* Left scale: 0 automatic, 1 manual minimum, 2 manual maximum, 3 both */
    QCP_nYRANGEMODE = 3050,
    QCP_rectAXISPIXELS = 3051,           /* PGraph: the plotting square */
    QCP_szMARGINSAMPLE1 = 3052,          /* its width is kept free at the left, for annotations */
    QCP_szMARGINSAMPLE2 = 3053,          /* the same at the top */
    QCP_szMARGINSAMPLE3 = 3054,          /* the same at the right */
    /* Left scale: manual end; receives the computed one while it is not fixed */
    QCP_dAXISMANUALMIN = 3055,
    QCP_szMARGINSAMPLE4 = 3056,          /* the same at the bottom */
    QCP_nAUTOEXPONENT = 3057,            /* automatic power-of-ten exponents */
    /* Coefficients of the last fitted curves, ten per subset, power 0 first */
    QCP_daBESTFITCOEFFS = 3058,
    /* Consecutive axes that share one band; empty every axis has its own */
    QCP_naAXISGROUPS = 3059,
    /* Left scale: manual end; receives the computed one while it is not fixed */
    QCP_dAXISMANUALMAX = 3060,
    QCP_nAREANOTOPLINE = 3061,           /* areas have no line along their top */
    QCP_nHIGHLOWBODYCOLOR = 3062,        /* high-low bodies take the colours of the other subsets */
    QCP_nRANGEMARGIN = 3063,             /* margin of automatic ranges, percent of their width */
    /* How far beyond the image plotted positions may lie, in logical units */
    QCP_nPLOTLIMITMARGIN = 3064,
    QCP_nNOSUBSETSCROLL = 3065,          /* subset scrolling is not offered; 1 with more than one axis */
    QCP_nBREAKATNULLS = 3066,            /* missing points break the line; 0 joins across them */
    QCP_nALLOWSTEP = 3067,               /* steps */
    QCP_naBESTFITDEGREE = 3068,          /* degree of each subset; 0 by FitDegreeSetting */
    QCP_nVERTZOOMSCROLL = 3069,          /* the vertical scroll bar moves a zoomed range */
    QCP_nSCROLLSUBSETS = 3070,           /* default set: subsets shown at once while subsets scroll; 0 all */
    /* Left scale: texts around the numbers and a digit pattern, split by the separator character */
    QCP_szYAXISFORMAT = 3071,
    /* Right scale: texts around the numbers and a digit pattern, split by the separator character */
    QCP_szRIGHTYAXISFORMAT = 3072,
    QCP_dZOOMRIGHTAXISMIN = 3073,        /* right scale: zoom window */
    QCP_dZOOMRIGHTAXISMAX = 3074,        /* right scale: zoom window */
    QCP_nSCROLLSUBSETS2 = 3075,          /* custom set: subsets shown at once while subsets scroll; 0 all */
    QCP_nAREAPERCENT = 3076,             /* most visible points drawn with the 3-D effect; 0 becomes 100 */
    QCP_nEXTENDXTICKS = 3078,            /* bottom X: minor ticks run across the graph as grid lines */
    QCP_nEXTENDTOPXTICKS = 3079,         /* top X: minor ticks run across the graph as grid lines */
    /* Default set: subsets to show; while subsets scroll: those that stay. The working copy stays empty,
       see SubsetsInUse */
    QCP_naSUBSETSTOGRAPH1 = 3080,
    QCP_nPOINTSIZE = 3081,               /* 0-2, each step an eighth larger */
    QCP_nLEGENDSTYLE2 = 3082,            /* 0 top, 1 bottom, 2 left, 3 right */
    QCP_nAXISTITLEHOTSPOTS = 3083,       /* axis titles get hot spots */
    /* Strips along the X and Y axes; scrolling then always rebuilds the whole image */
    QCP_nAXISHOTSPOTS = 3084,
    /* Custom set: subsets to show; while subsets scroll: those that stay. The working copy stays empty,
       see SubsetsInUse */
    QCP_naSUBSETSTOGRAPH2 = 3085,
    QCP_nAPPENDOPTION = 3086,            /* appending Y values to a Graph does not redraw it */
    QCP_nPOINTSOPTION = 3087,            /* curves are fitted on X minus the axis minimum */
    QCP_nRESERVED3088 = 3088,            /* stored, streamed and read back */
    QCP_naGRAPHANNOTHOTSPOT = 3089,      /* wants a hot spot; empty all do */
    QCP_nAXISMETHOD = 3090,              /* default set: plotting method of each axis */
    QCP_nALLOWRIBBON = 3091,             /* ribbons */
    /* Bands and ticks count from the minimum, not from multiples of the step */
    QCP_nTICKSFROMMINIMUM = 3092,
    QCP_nFRACTIONSTEPS = 3093,           /* left scale: Y scales: steps and numbers in halves to 64ths */
    QCP_nRIGHTFRACTIONSTEPS = 3094,      /* right scale: Y scales: steps and numbers in halves to 64ths */
    QCP_nAXISMETHOD2 = 3095,             /* custom set: plotting method of each axis */
    QCP_nDATEINTERVAL = 3096,            /* minutes between points; -1 day, -2 week, -3 month */
    QCP_nDATEPOINTSPERDAY = 3097,        /* points per day of an interval in minutes */
    /* Graph: date of the first point; its time of day starts the daily window */
    QCP_dDATESTART = 3098,
    QCP_dDAILYWINDOWEND = 3099,          /* end of the window, fraction of a day */
    QCP_nGRIDLINES = 3100,               /* default set: 0 X and Y, 1 Y only, 2 X only, 3 none */
    QCP_nLOGDECADELIMIT = 3101,          /* minor marks only on fewer decades than this; 0 or less becomes 7 */
    QCP_nPOINTSTYLE = 3102,              /* least device size of symbols, 0-3; 0 none */
    /* Method of each subset, + 1000 right scale, + 2000 right and top, + 3000 top X; 999 not drawn; empty
       per-axis methods */
    QCP_naSUBSETMETHODS = 3103,
    /* Points nearer than a tenth of this to the last one are skipped, logical units */
    QCP_nPLOTTHINNING = 3104,
    QCP_nGRIDLINES2 = 3105,              /* custom set: 0 X and Y, 1 Y only, 2 X only, 3 none */
    QCP_nYTICKSIDE = 3106,               /* left scale: ticks 0 inside, 1 outside, 2 no minor ones */
    QCP_nRIGHTYTICKSIDE = 3107,          /* right scale: ticks 0 inside, 1 outside, 2 no minor ones */
    QCP_nXTICKSIDE = 3108,               /* bottom X: ticks 0 inside, 1 outside, 2 no minor ones */
    QCP_nBARWIDTH = 3109,                /* device pixels; high-low figures: 1/5000 of the image width */
    /* Default set: the grid is drawn over the data; PGraph: radius labels are shown */
    QCP_nGRIDINFRONT = 3110,
    QCP_nDRAGAXISSEPARATORS = 3111,      /* the user may drag the separators between axis bands */
    QCP_nDST = 3112,                     /* labels follow daylight saving */
    QCP_nMINORSPACINGRULE = 3113,        /* crowding is judged by the minor step; Y numbers are drawn rotated */
    QCP_naBARHATCH = 3114,               /* fill of each cell's bar: 0-5 a hatch, else solid */
    /* Custom set: the grid is drawn over the data; PGraph: radius labels are shown */
    QCP_nGRIDINFRONT2 = 3115,
    QCP_nBAR3DEDGECOLOR = 3116,          /* outline of bars; -1 the bar's colour */
    QCP_dLEFTMARGIN = 3117,              /* free space at the left, in character widths */
    QCP_dRIGHTMARGIN = 3118,             /* free space at the right */
    QCP_dYLABELGAP1 = 3119,              /* added to the width of the Y numbers */
    QCP_nCOMPARENORMAL = 3120,           /* default set: comparison subsets are drawn like the others */
    QCP_nAXISTITLEOPTION2 = 3121,        /* Y titles start at the graph top */
    QCP_nYLABELHOTSPOTS = 3122,          /* Y numbers */
    /* Values of the grid numbers that have hot spots, in the order of their second number */
    QCP_daGRIDVALUES = 3123,
    QCP_fASPECTRATIO = 3124,             /* height / width of the graph; 0 free */
    QCP_nCOMPARENORMAL2 = 3125,          /* custom set: comparison subsets are drawn like the others */
    QCP_nANNOTATIONOPTION2 = 3126,       /* arrow symbols are shifted so that the tip marks the point */
    QCP_structDSTSTART = 3127,           /* when it starts */
    QCP_structDSTEND = 3128,             /* when it ends */
    QCP_nDATETEXTSTYLE = 3129,           /* not 0: prompts and exports show seconds */
    QCP_nCOMPARISONSUBSETS = 3130,       /* by axis: how many before them are comparison subsets */
    QCP_faDRAWNAXISPROPORTIONS = 3131,   /* computed: share of each drawn axis */
    QCP_dwaAPPENDPOINTCOLORS = 3132,     /* colour of each cell */
    QCP_nDATELABELFLAG = 3133,           /* 2 no dates at midnight and no am or pm */
    QCP_nDATEHOURSTYLE = 3134,           /* 1 12 hours without am or pm, 2 24 hours */
    QCP_nDATEDAYNAMES = 3135,            /* 0 three letters, 1 one letter, 2 none, 3 */
    QCP_nDATEMONTHNAMES = 3136,          /* 1 one letter, else three */
    QCP_nDATEYEARSTYLE = 3137,           /* 1 two digits, 2 none */
    QCP_naHORZLINEANNOTHOTSPOT = 3138,   /* per horizontal line annotation: wants a hot spot; empty all do */
    QCP_naVERTLINEANNOTHOTSPOT = 3139,   /* per vertical line annotation: the same */
    QCP_nPIXELLINEWIDTHS = 3140,         /* line widths count in device pixels */
    QCP_nFIXEDBARWIDTH = 3141,           /* bars are BarPixelWidth wide */
    QCP_fSPARE2 = 3142,                  /* kept for the host only */
    QCP_nAXISEXPANDLOW = 3143,           /* left scale: Y scales: share of the axis that its data take; 0 all */
    QCP_nAXISEXPANDSHIFT = 3144,         /* left scale: Y scales: share left below the data */
    /* Right scale: Y scales: share of the axis that its data take; 0 all */
    QCP_nRIGHTEXPANDLOW = 3145,
    QCP_nRIGHTEXPANDSHIFT = 3146,        /* right scale: Y scales: share left below the data */
    QCP_nKEEPSUBSETORDER = 3147,         /* subsets with own methods keep their order */
    QCP_nMULTIAXISSTYLE = 3149,          /* 0 grouped together, 1 separated */
    QCP_szaAXISLABELLIST = 3150,         /* by axis: kept in the stream only */
    QCP_nEXTRAVALUES = 3151,             /* bars run from the Z value to the Y value */
    QCP_nMOUSEPROMPTPLACE = 3152,        /* mouse prompt: 1 top right, else top left */
    /* Gap of separated axes in percent of the text height; outside 0-300 it becomes 100 */
    QCP_nAXISSEPARATION = 3153,
    QCP_nZOOMBOXINVERT = 3154,           /* the box is an inverted area, not an outline */
    QCP_naPOINTCOLORSUBSETS = 3155,      /* subsets that use PointColors; empty all */
    QCP_naPOINTTYPES = 3156,             /* symbol of each cell */
    QCP_naPOINTTYPESUBSETS = 3157,       /* subsets that use PointSymbols; empty all */
    /* Pen of extended tick marks: 1 thick, 2 dotted, 3 dashed, 4 one unit, 5 thin, else as the grid lines */
    QCP_nGRIDLINESTYLEOVERRIDE = 3158,
    QCP_nGRIDLINECOLOR = 3159,           /* extended tick marks and the 3-D leader lines; 1 graph foreground */
    QCP_nCUSTOMYGRIDNUMBERS = 3160,      /* left scale: each number is offered to the host (0xF8B) */
    QCP_nCUSTOMRIGHTYGRIDNUMBERS = 3161, /* right scale: each number is offered to the host (0xF8B) */
    QCP_structCUSTOMGRIDNUMBER = 3162,   /* the number offered to the host right now */
    QCP_nCUSTOMXGRIDNUMBERS = 3163,      /* bottom X: each number is offered to the host (0xF8B) */
    QCP_nMENUGRID = 3164,                /* submenu: grid */
    QCP_nMENUPLOTMETHOD = 3165,          /* 3-D chart: the shading style as well */
    QCP_nMENUGRIDINFRONT = 3166,         /* inside the grid menu */
    QCP_nMENUCOMPARENORMAL = 3167,       /* comparison subsets as normal */
    QCP_nMENUMARKPOINTS = 3168,          /* mark data points */
    QCP_nMENUANNOTATIONS = 3169,         /* also needs AllowAnnotations */
    QCP_nMENUUNDOZOOM = 3170,            /* undo zoom, while a zoom direction is set */
    QCP_dYLABELGAP2 = 3171,              /* between Y ticks and numbers */
    QCP_dVERTGAP1 = 3172,                /* added to the height of the X numbers, in text heights */
    QCP_dVERTGAP2 = 3173,                /* between X ticks and numbers, in text heights */
    QCP_dGRAPHANNOTSIZE = 3174,          /* size of all figures */
    /* Ranges follow the subsets and points in view; computed by every image build */
    QCP_nUSEVISIBLELISTS = 3175,
    QCP_nANNOTATIONTEXTBACK = 3176,      /* behind the texts; 1 transparent */
    QCP_nPLOTSHADOWS = 3177,             /* line, point and area plots cast shadows too */
    QCP_nBARSHADEMIN = 3178,             /* narrowest bar drawn with shading; 0 none */
    QCP_nINTEGERSTEPS = 3179,            /* no step below one unit */
    QCP_nRIGHTINTEGERSTEPS = 3180,       /* no step below one unit */
    QCP_nXINTEGERSTEPS = 3181,           /* no step below one unit */
    QCP_nTOPXINTEGERSTEPS = 3182,        /* no step below one unit */
    QCP_nMAXGRIDLABELS = 3183,           /* most grid labels; 0 means 14 */
    QCP_nRIGHTMAXGRIDLABELS = 3184,      /* most grid labels; 0 means 14 */
    QCP_nXMAXGRIDLABELS = 3185,          /* most grid labels; 0 means 14 */
    QCP_nTOPXMAXGRIDLABELS = 3186,       /* most grid labels; 0 means 14 */
    QCP_szaGRAPHANNOTFONT = 3187,        /* face; empty the label font */
    QCP_faGRAPHANNOTSIZE = 3188,         /* size factor; 0 or less 1.0 */
    QCP_naGRAPHANNOTBOLD = 3189,         /* a missing entry takes the label font's flag */
    QCP_naGRAPHANNOTITALIC = 3190,       /* the same */
    QCP_naGRAPHANNOTUNDERLINE = 3191,    /* the same */
    QCP_naVISIBLEAXES = 3199,            /* computed: axes that show a subset, in order */
    QCP_nDBLCLICKPROMPT = 3200,          /* a double click on a point shows its prompt */
    QCP_szaYAXISANNOTTEXT = 3201,        /* Y annotations: text of each */
    QCP_nSHOWANNOTATIONS2 = 3202,        /* custom set: master switch of graph, axis and line annotations */
    QCP_nSPAREPAIR = 3203,               /* default set: copied like the others, read by no drawing */
    QCP_nSPAREPAIR2 = 3204,              /* custom set: copied like the others, read by no drawing */
    QCP_nSHIFTZOOM = 3205,               /* the graph area is a hot spot itself; a zoom box then needs Shift */
    QCP_nANNOTATIONPASS = 3208,          /* drawn after the data */
    QCP_nPOINTHOTSPOTS = 3210,           /* data points, slices and surface cells get hot spots */
    QCP_nCURSORPAGESTEP = 3211,          /* points moved by a page key */
    QCP_dMAXXGAP = 3212,                 /* a larger step in X starts a new line */
    QCP_daHORZLINEANNOTVALUE = 3213,     /* place of each; gives their number */
    QCP_szaHORZLINEANNOTTEXT = 3214,     /* text of each */
    QCP_nMARKPOINTS = 3215,              /* default set: data points get symbols or small dots on lines */
    QCP_naHORZLINEANNOTTYPE = 3216,      /* lines: line type; + 1000 by the right scale */
    QCP_dwaHORZLINEANNOTCOLOR = 3217,    /* 1 graph foreground */
    QCP_daVERTLINEANNOTVALUE = 3218,     /* place of each; gives their number */
    QCP_szaVERTLINEANNOTTEXT = 3219,     /* text of each */
    QCP_nMARKPOINTS2 = 3220,             /* custom set: data points get symbols or small dots on lines */
    QCP_naVERTLINEANNOTTYPE = 3221,      /* lines: line type; + 1000 by the right scale */
    QCP_dwaVERTLINEANNOTCOLOR = 3222,    /* 1 graph foreground */
    QCP_nANNOTATIONFORCE = 3223,         /* drawn even while ShowAnnotations is off */
    QCP_nSHOWXAXISANNOTATIONS = 3224,    /* X annotations: drawn even while ShowAnnotations is off */
    QCP_nRIGHTAXISSUBSETS = 3225,        /* by axis: how many of its last subsets use the right scale */
    QCP_nSHOWYAXISANNOTATIONS = 3226,    /* Y annotations: drawn even while ShowAnnotations is off */
    QCP_nSHOWHORZLINEANNOTATIONS = 3227, /* drawn even while ShowAnnotations is off */
    QCP_nSHOWVERTLINEANNOTATIONS = 3228, /* drawn even while ShowAnnotations is off */
    QCP_nGRAPHANNOTATIONHOTSPOTS = 3229, /* graph annotations get hot spots */
    QCP_nRIGHTSCALE = 3230,              /* right scale: 0 automatic, 1 linear, 2 logarithmic */
    QCP_nAXISANNOTATIONOPTION = 3231,    /* X annotations: 2-D types: they get hot spots */
    QCP_nAXISANNOTATIONOPTION2 = 3232,   /* Y annotations: 2-D types: they get hot spots */
    QCP_nHORZLINEHOTSPOTS = 3233,        /* horizontal lines: 2-D types: they get hot spots */
    QCP_nVERTLINEHOTSPOTS = 3234,        /* vertical lines: 2-D types: they get hot spots */
    QCP_nRIGHTEXPONENTSET = 3235,        /* right scale: forced power of ten; 0 none */
    QCP_dwaGRAPHANNOTCOLOR = 3236,       /* colour of figure and text */
    QCP_dwaXAXISANNOTCOLOR = 3237,       /* X annotations: 1 graph foreground */
    QCP_dwaYAXISANNOTCOLOR = 3238,       /* Y annotations: 1 graph foreground */
    /* Right scale: 0 automatic, 1 manual minimum, 2 manual maximum, 3 both */
    QCP_nRIGHTRANGEMODE = 3240,
    QCP_nGRAPHANNOTATIONSIZE = 3242,     /* text size in percent of the chart text; kept within 20-500 */
    QCP_nAXISANNOTATIONSIZE = 3243,      /* percent of the chart text; kept within 20-500 */
    QCP_nLINEANNOTATIONSIZE = 3244,      /* percent of the chart text; kept within 20-500 */
    /* Right scale: manual end; receives the computed one while it is not fixed */
    QCP_dRIGHTAXISMANUALMIN = 3245,
    QCP_naGRAPHANNOTTYPE = 3246,         /* shape; + 1000 by the right scale; 30000 and more not drawn in 2-D */
    /* Not 0: a zoom may leave no subset, and a box is only measured into SavedRange1-4; 2 draws it as a
       line */
    QCP_nKEEPZOOM = 3247,
    QCP_dZOOMXMIN = 3248,                /* bottom X: zoom window */
    QCP_dZOOMXMAX = 3249,                /* bottom X: zoom window */
    /* Right scale: manual end; receives the computed one while it is not fixed */
    QCP_dRIGHTAXISMANUALMAX = 3250,
    QCP_nMANYVALUESLIMIT = 3251,         /* more values than this get no hot spots */
    QCP_nWAITCURSORLIMIT = 3252,         /* more values than this show the wait cursor */
    /* 1-based number of the first point shown; setting it clears PointScrollPosition */
    QCP_nPOINTPAGE = 3253,
    QCP_nALLOWAREA = 3254,               /* areas */
    QCP_szRIGHTYAXISTITLE = 3255,        /* right scale: axis title */
    QCP_nRIGHTEXPONENT = 3256,           /* right scale: power of ten in effect */
    QCP_nXLABELUPWARDS = 3257,           /* rotated X numbers read upward */
    QCP_dwaPOINTCOLORS = 3258,           /* colour of each cell */
    QCP_nALLOWMETHODMENU = 3260,         /* the method menu is offered, with one axis only */
    QCP_nZEROBASE = 3261,                /* by axis: bars and areas grow from the zero line */
    /* Left scale: the host gives the steps; otherwise the computed steps are written back into them */
    QCP_nMANUALSPACING = 3262,
    QCP_dAXISMINORSTEP = 3263,           /* left scale: axis units; 0 or less becomes 1.0 */
    QCP_dAXISTICKSTEP = 3264,            /* left scale: axis units; 0 or less becomes 1.0 */
    /* Right scale: the host gives the steps; otherwise the computed steps are written back into them */
    QCP_nRIGHTMANUALSPACING = 3265,
    QCP_dRIGHTAXISMINORSTEP = 3266,      /* right scale: axis units; 0 or less becomes 1.0 */
    QCP_dRIGHTAXISTICKSTEP = 3267,       /* right scale: axis units; 0 or less becomes 1.0 */
    QCP_dNULLDATAVALUE = 3268,           /* a Y value that means: no data */
    QCP_nPLOTSIZE = 3269,                /* symbols and lines: 0 small, 1 medium, 2 large, 3 tiny points */
    QCP_naSUBSETPOINTTYPES = 3270,       /* point symbol of each subset */
    QCP_naSUBSETLINETYPES = 3271,        /* line type of each subset */
    QCP_nALLOWBESTFITCURVE = 3272,       /* points and best fit curve */
    QCP_nBESTFITORDER = 3273,            /* degree of fitted curves minus 2 */
    QCP_nALLOWSPLINE = 3274,             /* splines */
    QCP_nPOINTSIZECLASS = 3275,          /* samples of curves: 0 300, 1 500, 2 900, 3 1200, 4 2400, 5 4800 */
    /* X, Y and Z values in single precision, one per cell; a pie keeps its values in X and the explode
       flags in Y */
    QCP_faAPPENDYDATA = 3276,
    QCP_szaAPPENDPOINTLABELS = 3277,     /* point names */
    QCP_nALLOWLINE = 3279,               /* lines */
    QCP_nALLOWPOINT = 3280,              /* points */
    QCP_nALLOWBESTFITLINE = 3281,        /* points and best fit line */
    QCP_nZOOMDIRECTION = 3282,           /* 0 no zoom box, 1 across, 2 up, 3 both */
    QCP_nZOOMED = 3283,                  /* a zoom is in effect */
    QCP_dZOOMAXISMIN = 3284,             /* left scale: zoom window */
    QCP_dZOOMAXISMAX = 3285,             /* left scale: zoom window */
    /* Right scale: right scales and top X: shown without subsets, mirroring the other side; major ticks
       start on the axis line */
    QCP_nRIGHTMIRROR = 3286,
    QCP_nALLOWPOINTSLINE = 3287,         /* points and line */
    QCP_nALLOWPOINTSSPLINE = 3288,       /* points and spline */
    QCP_nLINESYMBOLSPACING = 3289,       /* spacing of symbols along monochrome lines, 0-9 */
    QCP_nSHOWANNOTATIONS = 3290,         /* default set: master switch of graph, axis and line annotations */
    QCP_daGRAPHANNOTX = 3291,            /* X position */
    QCP_daGRAPHANNOTY = 3292,            /* Y position */
    QCP_szaGRAPHANNOTTEXT = 3293,        /* text; may begin with the separator character and a placement code */
    /* Following axis annotations that a crowded group may take; kept within 5-200 */
    QCP_nAXISANNOTATIONMIN = 3296,
    QCP_daXAXISANNOTVALUE = 3297,        /* X annotations: place of each; gives their number */
    QCP_szaXAXISANNOTTEXT = 3298,        /* X annotations: text of each */
    QCP_daYAXISANNOTVALUE = 3299,        /* Y annotations: place of each; gives their number */
    QCP_naAUTOSTATCODES = 3300,          /* statistical subsets still to be made; emptied then */
    QCP_nNOSTACKING = 3305,              /* stacked methods are neither offered nor kept on a Graph */
    QCP_nLASTPOINTPAGE = 3310,           /* starts with the last points */
    /* Default set: that list replaces paging; methods 8 and 13 fit the shown points only */
    QCP_nSELECTEDPOINTS = 3315,
    QCP_nCONTOURLINESLEGEND = 3317,      /* contour lines get the band legend too */
    QCP_nCONTOURMAXDECIMALS = 3318,      /* most decimals of the contour scale plus 1; 0 no limit */
    /* Custom set: that list replaces paging; methods 8 and 13 fit the shown points only */
    QCP_nSELECTEDPOINTS2 = 3320,
    QCP_nPOINTSPERPAGE = 3325,           /* default set: points shown at once; 0 all */
    QCP_nPOINTSPERPAGE2 = 3330,          /* custom set: points shown at once; 0 all */
    QCP_nPAGINGREDRAW = 3331,            /* a page of points redraws the data only */
    /* Default set: points to show. The working copy stays empty, see VisiblePointList */
    QCP_naPOINTSTOGRAPH1 = 3335,
    /* Custom set: points to show. The working copy stays empty, see VisiblePointList */
    QCP_naPOINTSTOGRAPH2 = 3340,
    /* Default set: 0 automatic, 1 vertical, 2 horizontal, 3 slanted; SGraph, PGraph: not 0 turns the X
       numbers */
    QCP_nPOINTLABELORIENT = 3345,
    /* Custom set: 0 automatic, 1 vertical, 2 horizontal, 3 slanted; SGraph, PGraph: not 0 turns the X
       numbers */
    QCP_nPOINTLABELORIENT2 = 3350,
    QCP_nGRAPHTABLE = 3355,              /* default set: Graph: 0 graph, 1 data table, 2 both */
    QCP_nGRAPHTABLE2 = 3360,             /* custom set: Graph: 0 graph, 1 data table, 2 both */
    QCP_nTABLEALLSUBSETS = 3365,         /* default set: the data table lists 0 the drawn subsets, 1 all */
    QCP_nTABLEALLSUBSETS2 = 3370,        /* custom set: the data table lists 0 the drawn subsets, 1 all */
    QCP_nTABLECELLHOTSPOTS = 3400,       /* cells of the Graph's data table */
    QCP_nALLOWHISTOGRAM = 3401,          /* 0 with more than one axis */
    QCP_naPOINTLABELSTEPS = 3403,        /* allowed steps between labelled points */
    QCP_nWANTEDPOINTLABELS = 3404,       /* wanted number of labels */
    QCP_nPOINTLABELSTEPMINIMUM = 3405,   /* fewer points are all labelled */
    QCP_dSTACKEDMAX = 3406,              /* fixed end of the stacked range; 0 none */
    QCP_nRESERVED3407 = 3407,            /* stored, streamed and read back */
    QCP_nFEWPOINTSPAGE = 3408,           /* the Points page shows its first 15 points only */
    QCP_szPOINTLABELSAMPLE = 3409,       /* measured in place of the widest point label */
    /* Read as a number in place of the widest value; centre text of a PGraph */
    QCP_szGRIDNUMBERSAMPLE = 3410,
    QCP_nALLOWBESTFITLINE2 = 3413,       /* over the shown points */
    QCP_nALLOWBESTFITCURVE2 = 3414,      /* over the shown points */
    /* 1 appended points enter at the end and the oldest leave; 0 they enter at the beginning */
    QCP_nAPPENDDIRECTION = 3415,
    QCP_nALLOWHORZBAR = 3416,            /* 0 with more than one axis */
    QCP_nLAYOUTOPTION3 = 3417,           /* shifts the labelled points */
    QCP_dSTACKEDMIN = 3418,              /* fixed end of the stacked range; 0 none */
    QCP_nALLOWHORZBARSTACKED = 3419,     /* stacked horizontal bars */
    QCP_nNOFLATSUBSETS = 3420,           /* that list is not built */
    QCP_nGRIDNUMBEROPTION = 3421,        /* number templates count for the width of the data table */
    QCP_nALLOWTABLE = 3422,              /* the Graph offers its data table */
    QCP_nSKIPWEEKENDS = 3423,            /* automatic dates leave out Saturdays and Sundays */
    QCP_nEXTRAVALUES2 = 3424,            /* stacks start at the Z value */
    QCP_nPOINTSCROLLPOSITIONS = 3425,    /* positions of the horizontal scroll bar */
    QCP_nPOINTSCROLLSCALE = 3426,        /* points per position; more than 1 beyond 32000 positions */
    QCP_fLINEXPAD = 3427,                /* room at both ends for lines and points, in point spacings */
    QCP_fAREAXPAD = 3428,                /* the same for areas */
    QCP_fBARXPAD = 3429,                 /* the same for bars */
    QCP_nMENUGRAPHTABLE = 3430,          /* also needs GraphTableEnabled */
    QCP_nMENULABELORIENT = 3431,         /* orientation of point labels */
    QCP_nMENUWHATTOTABLE = 3432,         /* submenu: graphed or all subsets */
    QCP_nPOINTLABELROWS = 3433,          /* point labels may wrap at the separator character: number of rows */
    /* Lines of the data-table area: 0 none, 1 horizontal, 2 vertical, 3 both */
    QCP_nTABLEAREAGRID = 3434,
    QCP_nXEXPONENTSET = 3600,            /* bottom X: forced power of ten; 0 none */
    QCP_nXEXPONENT = 3605,               /* bottom X: power of ten in effect */
    QCP_nXSCALE = 3610,                  /* bottom X: 0 automatic, 1 linear, 2 logarithmic */
    QCP_nXRANGEMODE = 3615,              /* bottom X: 0 automatic, 1 manual minimum, 2 manual maximum, 3 both */
    /* Bottom X: manual end; receives the computed one while it is not fixed */
    QCP_dXMANUALMIN = 3620,
    /* Bottom X: manual end; receives the computed one while it is not fixed */
    QCP_dXMANUALMAX = 3625,
    QCP_nINCLUDEDATALABELS = 3630,       /* default set: points get labels; 0 while DataLabelsAllowed is 0 */
    QCP_nINCLUDEDATALABELS2 = 3635,      /* custom set: points get labels; 0 while DataLabelsAllowed is 0 */
    /* SGraph, PGraph; ranges then take in the Z values; 0 with more than one axis */
    QCP_nALLOWBUBBLE = 3640,
    QCP_nBUBBLESIZE = 3641,              /* 0 small, 1 medium, 2 large */
    /* Labels of points: 0 none, 1 X and Y, 2 point label, 3 DataPointLabels */
    QCP_nDATALABELSALLOWED = 3642,
    QCP_szaDATAPOINTLABELS = 3643,       /* text of each cell */
    /* Bottom X: the host gives the steps; otherwise the computed steps are written back into them */
    QCP_nXMANUALSPACING = 3644,
    QCP_dXMINORSTEP = 3645,              /* bottom X: axis units; 0 or less becomes 1.0 */
    QCP_dXTICKSTEP = 3646,               /* bottom X: axis units; 0 or less becomes 1.0 */
    QCP_nALLOWSTICK = 3648,              /* SGraph */
    QCP_nDATEZOOMSCROLL = 3652,          /* SGraph: the horizontal bar moves a zoomed date axis */
    QCP_nFEWPOINTSPAGE2 = 3653,          /* the Points page shows its first 15 points only */
    /* Default set: 0 automatic, 1 vertical, 2 horizontal, 3 slanted; SGraph, PGraph: not 0 turns the X
       numbers */
    QCP_nPOINTLABELORIENTX = 3654,
    QCP_nXZEROPAD = 3655,                /* X numbers padded with zeros; station form while vertical */
    QCP_dNULLXVALUE = 3656,              /* the same for X */
    QCP_nCOMPARISONPASS = 3657,          /* the image build is drawing the comparison subsets */
    /* X, Y and Z values in single precision, one per cell; a pie keeps its values in X and the explode
       flags in Y */
    QCP_faAPPENDXDATA = 3658,
    QCP_daAPPENDXDATA = 3659,            /* values in double precision */
    QCP_nLASTSUBSETS = 3661,             /* how many of the chart's last subsets use the top X axis */
    QCP_nTOPXSCALE = 3662,               /* top X: 0 automatic, 1 linear, 2 logarithmic */
    QCP_nTOPXEXPONENTSET = 3663,         /* top X: forced power of ten; 0 none */
    QCP_nTOPXRANGEMODE = 3664,           /* top X: 0 automatic, 1 manual minimum, 2 manual maximum, 3 both */
    /* Top X: manual end; receives the computed one while it is not fixed */
    QCP_dTOPXMANUALMIN = 3665,
    /* Top X: manual end; receives the computed one while it is not fixed */
    QCP_dTOPXMANUALMAX = 3666,
    QCP_szTOPXAXISTITLE = 3667,          /* top X: axis title */
    QCP_nTOPXEXPONENT = 3668,            /* top X: power of ten in effect */
    /* Top X: the host gives the steps; otherwise the computed steps are written back into them */
    QCP_nTOPXMANUALSPACING = 3669,
    QCP_dTOPXMINORSTEP = 3670,           /* top X: axis units; 0 or less becomes 1.0 */
    QCP_dTOPXTICKSTEP = 3671,            /* top X: axis units; 0 or less becomes 1.0 */
    /* Top X: right scales and top X: shown without subsets, mirroring the other side; major ticks start on
       the axis line */
    QCP_nTOPXMIRROR = 3672,
    QCP_nSWAPXSIDES = 3673,              /* bottom and top X axis change places */
    /* Bottom X: numbers with the sign reversed; bottom X of a PGraph: angles run clockwise */
    QCP_nNEGATEXAXIS = 3674,
    /* Top X: numbers with the sign reversed; bottom X of a PGraph: angles run clockwise */
    QCP_nNEGATETOPXAXIS = 3675,
    /* Top X: 0 ticks, numbers, title; 1 no numbers; 2 no title; 3 ticks only; 4 title only; 5 hidden; 6
       numbers at the graph edge (Y) */
    QCP_nTOPXAXISFORM = 3676,
    QCP_nTOPXAXISTITLECOLOR = 3677,      /* top X: numbers and title; 1 desk foreground */
    /* Bottom X: texts around the numbers and a digit pattern, split by the separator character */
    QCP_szXAXISFORMAT = 3678,
    /* Top X: texts around the numbers and a digit pattern, split by the separator character */
    QCP_szTOPXAXISFORMAT = 3679,
    QCP_nALLOWCONTOURLINES = 3680,       /* SGraph; also switches the contour scale and its legend on */
    QCP_nALLOWCONTOURCOLORS = 3681,      /* the same */
    QCP_dCONTOURMIN = 3682,              /* manual minimum */
    QCP_dCONTOURMAX = 3683,              /* manual maximum */
    QCP_nZRANGEMODE = 3684,              /* as AxisScale.RangeMode */
    QCP_dCONTOURSTEP = 3685,             /* step of the bands; 0 automatic */
    QCP_nCONTOURLABELSPACING = 3686,     /* spacing of the labels on contour lines, 0-9 */
    QCP_nDAILYWINDOW = 3687,             /* hours outside the daily window are left out */
    QCP_nTOPXTICKSIDE = 3689,            /* top X: ticks 0 inside, 1 outside, 2 no minor ones */
    QCP_nCONTOURCOLORLEGEND = 3690,      /* contour bands are shown as a colour scale instead of legend rows */
    /* Texts of the contour bands; without one a band shows its two values */
    QCP_szaCONTOURLEGENDTEXTS = 3691,
    QCP_nXLABELHOTSPOTS = 3692,          /* X numbers */
    QCP_structEXTRAAXIS = 3693,          /* below the graph */
    QCP_structEXTRATOPAXIS = 3694,       /* above the graph */
    QCP_nCUSTOMTOPXGRIDNUMBERS = 3695,   /* top X: each number is offered to the host (0xF8B) */
    QCP_nMENUDATALABELS = 3696,          /* SGraph, PGraph, 3-D chart */
    QCP_dZOOMTOPXMIN = 3697,             /* top X: zoom window */
    QCP_dZOOMTOPXMAX = 3698,             /* top X: zoom window */
    QCP_nCUSTOMEXTRAXGRIDNUMBERS = 3699, /* numbers are offered to the host; the sixth entry is only stored */
    QCP_nCUSTOMEXTRATOPXGRIDNUMBERS = 3700, /* the same above the graph */
    QCP_nPOLARMODE = 3800,               /* 0 polar, 1 Smith chart, 2 stacked polar, 3 mirrored Smith chart */
    QCP_nSMITHARCLIMIT = 3801,           /* arcs of the Smith grid end at a limit; 0 all run to 10000 */
    QCP_nSMITHCENTERLINES = 3802,        /* lines through its centre: 0 none, 1 across, 2 also up */
    /* Line between axes: 0 none, 1 thin, 2 thick, 3 double, 4 also repeats the X ticks; PGraph: screen
       angle of data angle 0, degrees */
    QCP_nPOLARANGLEOFFSET = 3803,
    /* Radius where the degree lines start: fine ones, major ones, multiples of 30 degrees; 0 the centre */
    QCP_dPOLARGRID1 = 3804,
    /* Radius where the degree lines start: fine ones, major ones, multiples of 30 degrees; 0 the centre */
    QCP_dPOLARGRID2 = 3805,
    /* Radius where the degree lines start: fine ones, major ones, multiples of 30 degrees; 0 the centre */
    QCP_dPOLARGRID3 = 3806,
    QCP_nPOLARCLIPMINIMUM = 3807,        /* radii below the minimum are drawn at the minimum */
    /* Default set: slices of this percentage and under become one, 1-5; 0 none */
    QCP_nGROUPPERCENT = 3900,
    /* Custom set: slices of this percentage and under become one, 1-5; 0 none */
    QCP_nGROUPPERCENT2 = 3905,
    QCP_nDATALABELTYPE = 3910,           /* default set: slices show 0 percentages, 1 values */
    QCP_nDATALABELTYPE2 = 3915,          /* custom set: slices show 0 percentages, 1 values */
    /* A double click explodes a slice: 1 in every subset, 2 in the current one; 0 off */
    QCP_nDBLCLICKEXPLODE = 3920,
    QCP_nPIELABELMODE = 3921,            /* 0 value and point label, 1 value, 2 point label, 3 none */
    /* The legend is drawn beside the pie; 0 also lets the pie stand in the middle */
    QCP_nPIENOCENTER = 3922,
    QCP_nPIEHATCH = 3923,                /* hatches in colour too */
    QCP_nPIESIZE = 3924,                 /* angle of the first slice, degrees */
    QCP_nMENUDATALABELTYPE = 3925,       /* PieChart */
    QCP_nMENUGROUPPERCENT = 3926,        /* PieChart */
    QCP_nPIEOUTLINE = 3927,              /* no drop shadow in the 3-D style */
    /* Room for labels at each side, in character widths, 0-80; 0 measured */
    QCP_nPIEMARGIN = 3928,
    QCP_nPIEDIAMETER = 3929,             /* radius in percent of the image width; 0 by the layout */
    QCP_szZAXISTITLE = 4000,             /* axis title */
    QCP_nROTATION = 4001,                /* degrees, 0-359 */
    QCP_nALLOWANIMATION = 4002,          /* menu and double click offer that */
    QCP_nANIMATE = 4003,                 /* the chart turns by itself */
    /* Step: 15, 10, 5, 2, 1, -1, -2, -5, -10, -15 degrees; outside 0-9 as 2 */
    QCP_nROTATIONSTEP = 4004,
    QCP_nROTATIONDETAIL = 4005,          /* drawing while it moves: 0 wire frame, 1 as set, 2 full */
    QCP_nROTATIONSCROLLBAR = 4006,       /* it turns the chart */
    QCP_nHEIGHTSCROLLBAR = 4007,         /* it moves the eye */
    QCP_nVIEWINGHEIGHT = 4008,           /* height of the eye, -50 to 50; outside 0 */
    QCP_nCONTOURNOOUTLINES = 4009,       /* contoured polygons have none */
    QCP_nBOUNDINGBOX = 4010,             /* box and axes: 0 while rotating, 1 always, 2 never */
    QCP_nANIMATIONINTERVAL = 4011,       /* milliseconds */
    QCP_nMESHWALLS = 4012,               /* the mesh gets side walls */
    /* 0 and 1 surface, 2 bars, 3 polygons of the host, 4 scatter; a build turns 0 into 1 */
    QCP_nPOLYMODE = 4013,
    QCP_structPOLYGONS = 4014,           /* the mesh */
    QCP_nXWALLCOLOR = 4015,              /* floor of the box; 1 not filled */
    QCP_nYWALLCOLOR = 4016,              /* back walls; 1 not filled */
    QCP_nZAXISTITLECOLOR = 4017,         /* numbers and title; 1 the grid colour */
    /* 0 all, 1 no numbers, 2 no title, 3 neither, 4 title only, 5 nothing of the axis */
    QCP_nZAXISSTYLE = 4018,
    QCP_nZMANUALSTEPS = 4019,            /* the steps below hold */
    QCP_dZMINORSTEP = 4020,              /* data units */
    QCP_nEXTENDZTICKS = 4021,            /* grid lines at the minor steps too */
    QCP_fPERSPECTIVE = 4022,             /* added to the depth before the perspective division */
    QCP_nNEGATEZAXIS = 4023,             /* numbers with the sign reversed */
    /* Flat contour: 0 off, 1 lines at the top, 2 at the bottom, 3 colours at the top, 4 at the bottom */
    QCP_n2DCONTOUR = 4024,
    QCP_nMENU2DCONTOUR = 4025,           /* the menu offers it */
    QCP_nCONTOURLEGEND3D = 4026,         /* the bands have a legend */
    QCP_dCONTOURSTEP3D = 4027,           /* step of the bands; 0 the Y major step */
    QCP_dCONTOURMIN3D = 4028,            /* manual minimum */
    QCP_dCONTOURMAX3D = 4029,            /* manual maximum */
    QCP_nCONTOURRANGEMODE3D = 4030,      /* range: 0 automatic, 1 manual minimum, 2 manual maximum, 3 both */
    QCP_nSHADINGSTYLE = 4031,            /* shades of 0 white, 1 the colours */
    QCP_nMESHREBUILD = 4032,             /* pens and brushes are made anew for every picture */
    QCP_nSHOWZLINEANNOTATIONS = 4035,    /* drawn even while ShowAnnotations is off */
    QCP_daZLINEANNOTVALUE = 4036,        /* place of each; gives their number */
    QCP_szaZLINEANNOTTEXT = 4037,        /* text of each */
    QCP_naZLINEANNOTTYPE = 4038,         /* lines: line type; + 1000 by the right scale */
    QCP_dwaZLINEANNOTCOLOR = 4039,       /* 1 graph foreground */
    QCP_daGRAPHANNOTZ = 4040,            /* Z position of each graph annotation */
    /* Graph annotations with every method; else with scatter, wire frame and fast drawing only */
    QCP_nANNOTATIONOPTION3D = 4041,
    QCP_nALLOWWIREFRAME = 4042,          /* wire frame */
    QCP_nALLOWSURFACE = 4043,            /* surface */
    QCP_nALLOWSHADING = 4044,            /* surface with shading */
    QCP_nALLOWCONTOURING = 4045,         /* surface with contouring */
    QCP_nALLOWPIXELS = 4046,             /* pixels */
    QCP_nDOUBLEZDATA = 4047,             /* values are in DoubleData */
    QCP_daZDATA = 4048,                  /* values in double precision */
    /* X, Y and Z values in single precision, one per cell; a pie keeps its values in X and the explode
       flags in Y */
    QCP_faAPPENDZDATA = 4049,
    QCP_dNULLZVALUE = 4050,              /* the same for Z, SGraph */
    QCP_nZEXPONENTSET = 4051,            /* forced power of ten; 0 none */
    QCP_nZEXPONENT = 4052,               /* power of ten in effect */
    QCP_daAPPENDZDATA = 4053,            /* values in double precision */
    QCP_nSHOWANGLE = 4054,               /* the angle is written on the image */
    QCP_nCUSTOMZGRIDNUMBERS = 4055,      /* each number is offered to the host (0xF8B) */
    QCP_nSHADINGOUTLINES = 4056,         /* shaded polygons have edges */
    QCP_nZLABELHOTSPOTS = 4057,          /* numbers get hot spots */
    QCP_nMENUBOUNDINGBOX = 4058,         /* 3-D chart */
    QCP_nMENUROTATION = 4059,            /* 3-D chart, also needs AllowRotationAnimation */
    QCP_nMENUSHADING = 4060,             /* 3-D chart, also needs ContourMenuAllowed */
    QCP_nZINTEGERSTEPS = 4061,           /* no step below one unit */
};

#endif
