/* The properties of a chart, by number.

   The letters behind QCP_ tell the kind of value and the functions for it:
     n                  integer, colour or handle: QCnset, QCnget
     sz                 text: QCszset, QCszget
     f, d, rect, struct float, double or record: QCvset, QCvget
     fa, da, na, dwa    list of floats, doubles, integers or colours: QCvset, QCvsetcell, QCvsetEx ...
     sza                list of texts with tabs between them: the same

   An integer without listed values is a switch: its comment says what 1 does, 0 is off. A colour is
   0x00BBGGRR; 1 means transparent or as its surroundings. The desk is the area around the graph. A cell is a
   subset and a point, in the order of QCP_nSUBSETBYPOINT. "menu:" names an entry of the pop-up menu: 0 left
   out, 1 offered, 2 greyed; "method menu:" one of its plotting methods.

     [1]          value in a new chart, when it is not 0 or empty
     per axis     one value for each of six stacked axes: QCP_nWORKINGAXIS chooses it
     per table    one value for each of twenty table annotations: QCP_nWORKINGTABLE chooses it
     default set  what a user may change exists twice: QCP_nUSECUSTOMSET tells which set is in effect
     +3-D, +pie   the 3-D chart and the pie have this property too

   A type may have properties that its pictures have no use for. Most charts need QCP_nSUBSETS, QCP_nPOINTS,
   QCP_faYDATA, QCP_faXDATA, QCP_nAXISMETHOD, QCP_nYRANGEMODE, QCP_szaSUBSETLABELS, QCP_szaPOINTLABELS and
   QCP_dwaSUBSETCOLORS; QCP_nPOINTHOTSPOTS tells what was clicked. */
#ifndef QCPROPERTIES_H
#define QCPROPERTIES_H

enum {
    /* Every type of chart */
    QCP_nOBJECTTYPE = 2100,                 /* read only: type of the chart, as for QCcreate */
    QCP_szMAINTITLE = 2105,                 /* title above the graph, or left|centre|right; name of a print
                                               job without a subtitle ["Main Title"] */
    QCP_nSCROLLCODE = 2106,                 /* scroll that is about to happen, as an SB_ code; may be
                                               changed in notifications 0xF8D and 0xF8E */
    QCP_nSCROLLPOS = 2107,                  /* its thumb position; may be changed there too */
    QCP_nEXPORTFORMAT = 2108,               /* first choice of the export dialog: 0 metafile, 1 BMP,
                                               2 JPEG, 3 PNG, 4 embedded object */
    QCP_nEXPORTDEST = 2109,                 /* export dialog at first: 0 clipboard, 1 file, 2 printer */
    QCP_szSUBTITLE = 2110,                  /* line under the title; name of a print job ["Sub Title"] */
    QCP_szEXPORTFILE = 2111,                /* file name in the export dialog at first */
    QCP_nEXPORTUNITS = 2112,                /* first unit in the export dialog: 0 none, 1 millimetres,
                                               2 inches, 3 points */
    QCP_szEXPORTWIDTH = 2113,               /* width in the export dialog at first */
    QCP_szEXPORTHEIGHT = 2114,              /* height in the export dialog at first */
    QCP_nSUBSETS = 2115,                    /* number of subsets, at least 1. QCnset cuts this or QCP_nPOINTS
                                               where there would be more than 8000 values, QCsetglobal does
                                               not [1, 3-D 10] */
    QCP_nGRIDNUMBERFIT = 2116,              /* how far the font of the data table may shrink while
                                               QCP_nFIXEDFONT is on: 0 as needed, 1-7 least step */
    QCP_nDESKBITMAP = 2117,                 /* bitmap behind the whole chart; used before
                                               QCP_szDESKBMPFILE, deleted with the chart */
    QCP_nGRAPHBITMAP = 2118,                /* per axis: the same behind the graph area; used before
                                               QCP_szGRAPHBMPFILE */
    QCP_nTABLEBITMAP = 2119,                /* the same behind the data table; used before
                                               QCP_szTABLEBMPFILE */
    QCP_nPOINTS = 2120,                     /* points of every subset; limits as for QCP_nSUBSETS [4, 3-D
                                               10] */
    QCP_fGRIDNUMBERSIZE = 2121,             /* size factor of the data table's font, before it is
                                               fitted [1] */
    QCP_nTEXTSHADOWMODE = 2122,             /* shadows behind annotations and table texts: 0 none, 1 while
                                               the label font is bold, 2 always */
    QCP_nTEXTSHADOWS = 2123,                /* dark texts cast a shadow too, light ones always do */
    QCP_rectaPIEOUTLINE = 2124,             /* read only: outlines of the last flat pie without a window
                                               while QCP_nPOINTHOTSPOTS is on: QCvget counts them,
                                               QCvgetcell reads one RECT: x, y, pie, slice */
    QCP_szaSUBSETLABELS = 2125,             /* name of each subset; QCvget makes up the missing ones */
    QCP_rectaPIEOUTLINE2 = 2126,            /* read only: as QCP_rectaPIEOUTLINE, but always empty */
    QCP_nWHEELZOOM = 2127,                  /* mouse wheel: 0 scrolls subsets, 1 points, 2 is ignored; a
                                               pie scrolls only with 0. 3-D: 0 moves the eye, 1 turns the
                                               chart [1, pie 0, PGraph 0] */
    QCP_nKEYFLAGS = 2128,                   /* read only: MK_ flags of the last mouse button message */
    QCP_szaPOINTLABELS = 2130,              /* name of each point: X labels of a Graph, slices of a pie.
                                               PGraph: in the place of degrees, from angle 0 on, always
                                               counter-clockwise (a compass: N, NW, W, SW ...), every 45
                                               degrees or, with QCP_nXMANUALSPACING, QCP_dXTICKSTEP */
    QCP_szPRINTERDEVICE = 2131,             /* printer chosen last */
    QCP_szPRINTERDRIVER = 2132,             /* its driver */
    QCP_szPRINTERPORT = 2133,               /* its port */
    QCP_nTABLELEFT = 2134,                  /* per table: left edge in window pixels, for location 16 [1] */
    QCP_faXDATA = 2135,                     /* X values; one per point on a Graph, else one per subset and
                                               point. A pie keeps its values here. An SGraph starts with
                                               four samples: own values or, for numbered points, QCvset
                                               with count 0 replace them */
    QCP_nTABLETOP = 2136,                   /* per table: top edge in window pixels, for location 16 [1] */
    QCP_nTABLEWIDTH = 2137,                 /* per table: width of a text block in pixels; 0 measured */
    QCP_nTABLETEXTBLOCK = 2138,             /* per table: the first cell is a block of wrapped text in
                                               place of a grid */
    QCP_nTABLEDRAGGABLE = 2139,             /* per table: the user may drag it while its location is 16 */
    QCP_faYDATA = 2140,                     /* Y values, one per subset and point, in 3-D the height; pie: 1
                                               takes a slice out */
    QCP_nDRAGTABLEMOVE = 2141,              /* 1 + table that the mouse is moving; 0 none */
    QCP_nDRAGTABLESIZE = 2142,              /* 1 + table whose left edge is being dragged; 0 none */
    QCP_nDRAGTABLEWIDTH = 2143,             /* 1 + table whose right edge is being dragged; 0 none */
    QCP_nTABLEFONTBOLD = 2144,              /* bold font in the data table */
    QCP_nMONOSYMBOLS = 2145,                /* data points have symbols in monochrome; set by each rebuild
                                               after the viewing style */
    QCP_nTABLEFONTITALIC = 2146,            /* italic font in the data table */
    QCP_nTABLEFONTUNDERLINE = 2147,         /* underlined font in the data table */
    QCP_nEXPORTDPIX = 2148,                 /* dots per inch across in exported metafiles; 0 as needed */
    QCP_nEXPORTDPIY = 2149,                 /* dots per inch down */
    QCP_nPRINTSTYLE = 2150,                 /* paper orientation at first in the print dialog [1] */
    QCP_nSIZEDBARSHADEMIN = 2151,           /* QCP_nBARSHADEMIN for printed images wider than 2000 dots; 0
                                               the same */
    QCP_nPLOTLINEOPTION = 2152,             /* line segments take the colour of their start point */
    QCP_nDOUBLEBUFFER = 2155,               /* paint through an off-screen surface; bitmap and gradient
                                               styles switch it on */
    QCP_nPRINTFLAG = 2160,                  /* handed to the dialogs for print and text export [1] */
    QCP_nALLOWCUSTOMIZE = 2165,             /* the customisation sheet may open: menu, keyboard, double
                                               click [1] */
    QCP_nALLOWEXPORT = 2170,                /* the export dialog may open: menu, keyboard [1] */
    QCP_nALLOWMAXIMIZE = 2175,              /* the maximized view may open: menu, keyboard [1] */
    QCP_nALLOWPOPUP = 2180,                 /* the chart has a pop-up menu [1] */
    QCP_nHITANNOTATION = 2182,              /* read only: graph annotation under the mouse */
    QCP_nCLIENTWIDTH = 2183,                /* read only: width of the client area, or of the image when
                                               there is no window; pixels */
    QCP_nCLIENTHEIGHT = 2184,               /* read only: height of the same */
    QCP_nINTERACTION = 2185,                /* 0 only reports, 1 mouse and keys, 2 mouse, 3 keys [1] */
    QCP_dwaSUBSETCOLORS = 2190,             /* colour of each subset, slice or contour band; where the list
                                               ends, subsets are black, slices and bands begin it anew. Cells
                                               32000-32002 of a 3-D chart: wire frame, surface, spare */
    QCP_dwaSUBSETSHADES = 2195,             /* greys for monochrome styles, taken in drawing order and
                                               begun anew after the last one: contours need as many as they
                                               have bands */
    QCP_nPAGEWIDTH = 2200,                  /* width of the page for which the chart's place was designed;
                                               see QCP_rectDESIGNRECT [800] */
    QCP_nPAGEHEIGHT = 2205,                 /* height of that page [620] */
    QCP_rectDESIGNRECT = 2210,              /* place of the chart on its page; message 0xF76 scales it to
                                               the parent window */
    QCP_nUSERCHANGED = 2215,                /* the user changed the chart; a host may reset it */
    QCP_nDIALOGOPEN = 2220,                 /* a modal dialog of the chart is open */
    QCP_nUSECUSTOMSET = 2225,               /* settings in effect: 0 the default set, 1 the custom set */
    QCP_nVIEWINGSTYLE = 2230,               /* default set: 0 colour, 1 monochrome, 2 the same and symbols */
    QCP_nVIEWINGSTYLE2 = 2235,              /* as QCP_nVIEWINGSTYLE, in the custom set */
    QCP_nDATASHADOWS = 2240,                /* default set: 0 no shadows, 1 drop shadows, 2 3-D
                                               look [1, PGraph 0] */
    QCP_nDATASHADOWS2 = 2245,               /* as QCP_nDATASHADOWS, in the custom set [1, PGraph 0] */
    QCP_nMONODESKBACK = 2250,               /* default set: monochrome colour around the graph [0xFFFFFF] */
    QCP_nMONODESKFORE = 2255,               /* default set: monochrome colour of texts around the graph */
    QCP_nMONOSHADOW = 2260,                 /* default set: monochrome colour of shadows [0x808080] */
    QCP_nMONOGRAPHFORE = 2265,              /* default set: monochrome colour of texts in the graph */
    QCP_nMONOGRAPHBACK = 2270,              /* default set: monochrome colour inside the graph [0xFFFFFF] */
    QCP_nMONOTABLEFORE = 2275,              /* default set: monochrome colour of data table texts */
    QCP_nMONOTABLEBACK = 2280,              /* default set: monochrome colour behind them [0xFFFFFF] */
    QCP_nMONODESKBACK2 = 2285,              /* as QCP_nMONODESKBACK, in the custom set [0xFFFFFF] */
    QCP_nMONODESKFORE2 = 2290,              /* as QCP_nMONODESKFORE, in the custom set */
    QCP_nMONOSHADOW2 = 2295,                /* as QCP_nMONOSHADOW, in the custom set [0x808080] */
    QCP_nMONOGRAPHFORE2 = 2300,             /* as QCP_nMONOGRAPHFORE, in the custom set */
    QCP_nMONOGRAPHBACK2 = 2305,             /* as QCP_nMONOGRAPHBACK, in the custom set [0xFFFFFF] */
    QCP_nMONOTABLEFORE2 = 2310,             /* as QCP_nMONOTABLEFORE, in the custom set */
    QCP_nMONOTABLEBACK2 = 2315,             /* as QCP_nMONOTABLEBACK, in the custom set [0xFFFFFF] */
    QCP_nDESKBACK = 2320,                   /* default set: colour around the graph [0xFFFFFF] */
    QCP_naLABELANGLES = 2321,               /* directions that are tried for a label, in order; degrees
                                               clockwise from the right */
    QCP_nLABELROUNDS = 2322,                /* how often the search for a free label place widens,
                                               0-100. 0 keeps each name beside its own point, more may
                                               put it beside another [35] */
    QCP_naLABELAVOIDSUBSETS = 2323,         /* flag for each subset: labels keep clear of its data */
    QCP_nCLICKCLEARSHIT = 2324,             /* the user may drag texts of graph annotations: type 37, hot
                                               spots. The place is stored in the text */
    QCP_nDESKFORE = 2325,                   /* default set: colour of texts around the graph */
    QCP_nSHADOWCOLOR = 2330,                /* default set: colour of shadows [0x808080] */
    QCP_nGRAPHFORE = 2335,                  /* default set: colour of texts and lines inside the graph */
    QCP_nGRAPHBACK = 2340,                  /* default set: colour inside the graph [0xFFFFFF] */
    QCP_nTABLEFORE = 2345,                  /* default set: colour of texts and lines of the data table */
    QCP_nTABLEBACK = 2350,                  /* default set: colour behind the data table [0xFFFFFF] */
    QCP_nDESKBACK2 = 2355,                  /* as QCP_nDESKBACK, in the custom set [0xFFFFFF] */
    QCP_nDESKFORE2 = 2360,                  /* as QCP_nDESKFORE, in the custom set */
    QCP_nSHADOWCOLOR2 = 2365,               /* as QCP_nSHADOWCOLOR, in the custom set [0x808080] */
    QCP_nGRAPHFORE2 = 2370,                 /* as QCP_nGRAPHFORE, in the custom set */
    QCP_nGRAPHBACK2 = 2375,                 /* as QCP_nGRAPHBACK, in the custom set [0xFFFFFF] */
    QCP_nTABLEFORE2 = 2380,                 /* as QCP_nTABLEFORE, in the custom set */
    QCP_nTABLEBACK2 = 2385,                 /* as QCP_nTABLEBACK, in the custom set [0xFFFFFF] */
    QCP_nDESKBACKNOW = 2390,                /* read only: colour in effect around the graph */
    QCP_nDESKFORENOW = 2395,                /* read only: colour in effect of texts around the graph */
    QCP_nSHADOWNOW = 2400,                  /* read only: colour in effect of shadows */
    QCP_nGRAPHFORENOW = 2405,               /* read only: QCP_nGRAPHFORE in effect */
    QCP_nGRAPHBACKNOW = 2410,               /* read only: colour in effect inside the graph */
    QCP_nTABLEFORENOW = 2415,               /* read only: QCP_nTABLEFORE in effect */
    QCP_nTABLEBACKNOW = 2420,               /* read only: colour in effect behind the data table */
    QCP_nPRECISION = 2425,                  /* default set: decimals of data values, 0-7; at most
                                               QCP_nMAXPRECISION. Values have the letter of their axis, unless
                                               QCP_nAUTOEXPONENT is off: 870000 without decimals can be 1M
                                               [3] */
    QCP_nPRECISION2 = 2430,                 /* as QCP_nPRECISION, in the custom set [3] */
    QCP_nMAXPRECISION = 2431,               /* most decimals that the user can choose, up to 7 [3] */
    QCP_nFONTSIZE = 2435,                   /* default set: 0 large, 1 medium, 2 small [1] */
    QCP_nFONTSIZE2 = 2440,                  /* as QCP_nFONTSIZE, in the custom set [1] */
    QCP_szMAINTITLEFONT = 2445,             /* default set: face name of main title ["Times New Roman"] */
    QCP_nMAINTITLEBOLD = 2450,              /* default set: main title bold */
    QCP_nMAINTITLEITALIC = 2455,            /* default set: main title italic */
    QCP_nMAINTITLEUNDERLINE = 2460,         /* default set: main title underlined */
    QCP_szMAINTITLEFONT2 = 2465,            /* as QCP_szMAINTITLEFONT, in the custom
                                               set ["Times New Roman"] */
    QCP_nMAINTITLEBOLD2 = 2470,             /* as QCP_nMAINTITLEBOLD, in the custom set */
    QCP_nMAINTITLEITALIC2 = 2475,           /* as QCP_nMAINTITLEITALIC, in the custom set */
    QCP_nMAINTITLEUNDERLINE2 = 2480,        /* as QCP_nMAINTITLEUNDERLINE, in the custom set */
    QCP_szSUBTITLEFONT = 2485,              /* default set: face name of subtitle and extra title
                                               lines ["Times New Roman"] */
    QCP_nSUBTITLEBOLD = 2490,               /* default set: subtitle and extra title lines bold */
    QCP_nSUBTITLEITALIC = 2495,             /* default set: subtitle and extra title lines italic */
    QCP_nSUBTITLEUNDERLINE = 2500,          /* default set: subtitle and extra title lines underlined */
    QCP_szSUBTITLEFONT2 = 2505,             /* as QCP_szSUBTITLEFONT, in the custom set ["Times New Roman"] */
    QCP_nSUBTITLEBOLD2 = 2510,              /* as QCP_nSUBTITLEBOLD, in the custom set */
    QCP_nSUBTITLEITALIC2 = 2515,            /* as QCP_nSUBTITLEITALIC, in the custom set */
    QCP_nSUBTITLEUNDERLINE2 = 2520,         /* as QCP_nSUBTITLEUNDERLINE, in the custom set */
    QCP_szLABELFONT = 2525,                 /* default set: face name of labels and most other
                                               texts ["Arial"] */
    QCP_nLABELBOLD = 2530,                  /* default set: labels and most other texts bold */
    QCP_nLABELITALIC = 2535,                /* default set: labels and most other texts italic */
    QCP_nLABELUNDERLINE = 2540,             /* default set: labels and most other texts underlined */
    QCP_szLABELFONT2 = 2545,                /* as QCP_szLABELFONT, in the custom set ["Arial"] */
    QCP_nLABELBOLD2 = 2550,                 /* as QCP_nLABELBOLD, in the custom set */
    QCP_nLABELITALIC2 = 2555,               /* as QCP_nLABELITALIC, in the custom set */
    QCP_nLABELUNDERLINE2 = 2560,            /* as QCP_nLABELUNDERLINE, in the custom set */
    QCP_szTABLEFONT = 2565,                 /* default set: face name of the data table ["Arial"] */
    QCP_szTABLEFONT2 = 2570,                /* as QCP_szTABLEFONT, in the custom set ["Arial"] */
    QCP_nPERSISTENTDC = 2574,               /* keep the painted picture on a surface and only copy it until
                                               it changes [1] */
    QCP_nMEMBITMAP = 2575,                  /* read only: bitmap of that surface */
    QCP_nMEMDC = 2580,                      /* read only: device context of that surface */
    QCP_nSUBSETLABELHOTSPOTS = 2600,        /* subset names are hot spots: legend, data table, pie, Z axis
                                               of 3-D bars */
    QCP_nPOINTLABELHOTSPOTS = 2605,         /* point names are hot spots */
    QCP_structHOTSPOT = 2610,               /* HotSpot found by the last hit test; type 0 none */
    QCP_structLASTKEY = 2612,               /* read only: LastKeyRec, for notification 0xF88 */
    QCP_nAUTOREBUILD = 2615,                /* painting and QCgetmeta rebuild the chart after properties
                                               changed [1] */
    QCP_nRESERVED2616 = 2616,               /* kept for the host */
    QCP_nCURSORMODE = 2617,                 /* data cursor of 2-D types: 0 none, 1 line at a point,
                                               2 cross-hair, 3 box, 4 line with free height, 5 free
                                               cross-hair, 6 vertical line, 7 horizontal line. It
                                               starts at point 0: on a later page set QCP_nCURSORPOINT,
                                               or the first arrow key goes back to the first page */
    QCP_nCURSORSUBSET = 2618,               /* subset of the data cursor; modes 4, 5 and 7: its y in window
                                               pixels */
    QCP_nCURSORPOINT = 2619,                /* point of the data cursor; a point without data is refused.
                                               Modes 5 and 6: its x in window pixels */
    QCP_nCURSORPROMPT = 2620,               /* values at the data cursor: 0 none, 1 X, 2 Y, 3 both [2] */
    QCP_nMOUSEPROMPT = 2621,                /* show the values of the point under the mouse, away from
                                               points those of the place, 2-D types */
    QCP_nMOUSECURSORMOVES = 2622,           /* modes 1-3: a click on a point places the data cursor, with
                                               QCP_nPOINTHOTSPOTS; modes 4-7: it follows the mouse */
    QCP_nALLOWANNOTATIONS = 2623,           /* the user may show and hide annotations */
    QCP_naLEGENDSUBSETS = 2624,             /* subsets that the legend lists; empty all, a first entry of
                                               -1 none */
    QCP_naEXTRALEGENDTYPES = 2625,          /* sample codes of further legend entries; + 1000 on the right
                                               scale. Listed with QCP_nSHOWANNOTATIONS, not on pies */
    QCP_szaEXTRALEGENDTEXTS = 2626,         /* texts of these entries */
    QCP_dwaEXTRALEGENDCOLORS = 2627,        /* colours of these entries */
    QCP_nFIRSTSUBSET = 2628,                /* while subsets scroll: position of the first one shown, from
                                               1; the pie that is shown [1] */
    QCP_nDEBUGOUTPUT = 2629,                /* report misuse as text; counts for the whole library */
    QCP_szaTOPTITLELINES = 2630,            /* further title lines above the graph */
    QCP_szaBOTTOMTITLELINES = 2631,         /* further title lines below the graph, from the bottom up */
    QCP_nREPAINTRECT = 2632,                /* paint a frame while the chart has the focus */
    QCP_fTEXTSCALE = 2634,                  /* size factor of all texts; they shrink with the image, so
                                               that small ones may need 1.5 or 2. On paper, letters with
                                               QCP_nFONTSIZE 1 have 0.035 x (width + height in millimetres)
                                               x this factor points, while QCP_nFIXEDFONT is off [1] */
    QCP_fMAINTITLESIZE = 2635,              /* size factor of the main title [1] */
    QCP_nSUBSETBYPOINT = 2636,              /* order of cells: 1 subset x points + point, 0 point x subsets
                                               + subset [1]; contours, surfaces and 3-D bars always
                                               read the first one */
    QCP_structLASTMOUSE = 2637,             /* read only: POINT of the last mouse position in client
                                               pixels, for notification 0xF81 */
    QCP_nRESERVED2638 = 2638,               /* kept for the host */
    QCP_nMENUVIEWSTYLE = 2640,              /* menu: viewing style [1] */
    QCP_nMENUFONTSIZE = 2641,               /* menu: font size [1] */
    QCP_nMENUPRECISION = 2642,              /* menu: decimals [1] */
    QCP_nMENUSHADOWS = 2643,                /* menu: data shadows [1] */
    QCP_nMENUSEPARATOR = 2654,              /* menu: line before the dialog entries [1] */
    QCP_nMENUMAXIMIZE = 2655,               /* menu: maximized view, while QCP_nALLOWMAXIMIZE is on [1] */
    QCP_nMENUCUSTOMIZE = 2656,              /* menu: customisation sheet, with QCP_nALLOWCUSTOMIZE [1] */
    QCP_nMENUEXPORT = 2657,                 /* menu: export, while QCP_nALLOWEXPORT is on [1] */
    QCP_nMENUHELP = 2658,                   /* menu: help, unless QCP_nNOHELP is on [1] */
    QCP_nMENUBORDER = 2659,                 /* menu: border style [1] */
    QCP_nMENULEGEND = 2660,                 /* menu: show or hide the legend [1, pie 0] */
    QCP_nMENULEGENDSTYLE = 2661,            /* menu: legend style */
    QCP_nMENUTABLES = 2662,                 /* menu: show table annotations */
    QCP_nMENUAXISSTYLE = 2663,              /* menu: axes grouped or separated */
    QCP_nMENUFIXEDFONT = 2664,              /* menu: fixed font size */
    QCP_nSHOWTABLES = 2665,                 /* table annotations are shown; each has its own switch
                                               QCP_nTABLESHOW as well [1] */
    QCP_nSHOWLEGEND = 2666,                 /* the legend is shown [1] */
    QCP_naCUSTOMMENUSTATE = 2667,           /* menus of the host, cell menu x 30 + item (item 0 the menu
                                               itself): 0 enabled, 1 greyed, 2 left out */
    QCP_naCUSTOMMENUCHECK = 2668,           /* 1 a check mark, cells as above */
    QCP_naCUSTOMMENULOCATION = 2669,        /* place of each menu, 0-3 from the top */
    QCP_szaCUSTOMMENUTEXT = 2670,           /* text of each menu; with separator characters: a submenu
                                               title and its items */
    QCP_nMENUQUICKSTYLE = 2671,             /* menu: the twelve quick styles [1] */
    QCP_nQUICKSTYLE = 2672,                 /* applies quick style 1-12 at once; 0 forgets the last one */
    QCP_nMENUEXTENDYTICKS = 2673,           /* menu: extended ticks of Y axes [1] */
    QCP_nMENUEXTENDPOLAR = 2674,            /* menu: extended ticks on SGraph and PGraph */
    QCP_nCUSTOMMENU = 2675,                 /* menu of the host chosen last, for notification 0xF8C */
    QCP_nCUSTOMMENUITEM = 2676,             /* item of that menu */
    QCP_nSTOPPLOTTING = 2677,               /* not 0 stops the drawing of data; cleared after the image */
    QCP_nANNOTATIONNOOVERLAP = 2678,        /* place of annotation texts: 0 free, 1 the first free corner,
                                               2 above right, 3 above left, 4 below left, 5 below right */
    QCP_nPIESHADOWX = 2679,                 /* pie shadow of several layers: shift right, 1/5000 of the
                                               image width [50] */
    QCP_nPIESHADOWY = 2680,                 /* shift down [50] */
    QCP_nPIESHADOWLAYERS = 2681,            /* pie shadow: 1 one black layer, more: layers that grow
                                               darker, while QCP_nBITMAPGRADIENTSTYLES is off [1] */
    QCP_nPIESHADOWWIDTH = 2682,             /* pen width of its first layer [200] */
    QCP_nRESERVED2683 = 2683,               /* kept for the host */
    QCP_nRESERVED2684 = 2684,               /* kept for the host [0xFFFFFF] */
    QCP_nRESERVED2685 = 2685,               /* kept for the host [1] */
    QCP_nJPEGQUALITY = 2686,                /* quality of JPEG files, 1-100 [100] */
    QCP_nDESKGRADSTART = 2687,              /* colour behind the chart at the start of the gradient; equal
                                               colours fill evenly */
    QCP_nDESKGRADEND = 2688,                /* colour at its end */
    QCP_nDESKGRADSTYLE = 2689,              /* gradient behind the chart: 0 none, 1 vertical, else
                                               horizontal; seen while the back colour of the desk is 1 */
    QCP_szDESKBMPFILE = 2690,               /* picture behind the chart: a BMP file, or 1700-1710 for one of
                                               the library's own; seen while the back colour of the desk is
                                               1 */
    QCP_nDESKBMPSTYLE = 2691,               /* 0 none, 2 tiled, 3-9 unscaled at a place, else stretched */
    QCP_nGRAPHGRADSTART = 2692,             /* per axis: behind the graph area, as QCP_nDESKGRADSTART */
    QCP_nGRAPHGRADEND = 2693,               /* per axis: as QCP_nDESKGRADEND */
    QCP_nGRAPHGRADSTYLE = 2694,             /* per axis: as QCP_nDESKGRADSTYLE */
    QCP_szGRAPHBMPFILE = 2695,              /* per axis: behind the graph area, as QCP_szDESKBMPFILE */
    QCP_nGRAPHBMPSTYLE = 2696,              /* per axis: as QCP_nDESKBMPSTYLE */
    QCP_nTABLEAREAGRADSTART = 2697,         /* gradient behind a Graph's data table, as QCP_nDESKGRADSTART */
    QCP_nTABLEAREAGRADEND = 2698,           /* as QCP_nDESKGRADEND */
    QCP_nTABLEAREAGRADSTYLE = 2699,         /* as QCP_nDESKGRADSTYLE */
    QCP_szTABLEBMPFILE = 2700,              /* picture behind a Graph's data table, as QCP_szDESKBMPFILE */
    QCP_nTABLEAREABMPSTYLE = 2701,          /* as QCP_nDESKBMPSTYLE */
    QCP_nMENUBITMAPSTYLES = 2702,           /* menu: bitmap and gradient styles [1] */
    QCP_nBITMAPGRADIENTSTYLES = 2703,       /* pictures, gradients and soft shadows are painted at all */
    QCP_nMAXIMIZEDWINDOW = 2704,            /* dialog of the maximized view in which this chart is shown */
    QCP_nPRINTSTYLECHOICE = 2705,           /* print dialog: 0 offers no printing style, 1 starts with the
                                               style of the chart, 2 in monochrome [1] */
    QCP_faZDATA = 2900,                     /* Z values; on 2-D types an extra value for contours, bubbles
                                               and bars. Contours lie over a grid: each subset is a row of it,
                                               from its first point to its last. Smith charts have a ring and
                                               two arcs for each value up to the first 0. A 3-D chart starts
                                               with samples of X, Y and Z: replace all three */
    QCP_nIMAGEDIRTY = 2905,                 /* an image was built and not yet painted */
    QCP_nALLOWUNDOZOOMKEY = 2910,           /* the chart takes the U key from the dialog that it lies in, so
                                               that the host can undo the zoom in notification 0xF88 */
    QCP_nALTTARGETWINDOW = 2915,            /* window that gets focus, painting and scroll bars in place of
                                               the chart; 0 none */
    QCP_nPAINTING = 2916,                   /* read only: the chart is painting itself */
    QCP_nCURSORSTYLE = 2917,                /* mouse cursor over the chart: a shape 1-11 or a handle [1] */
    QCP_nCURSORA = 2918,                    /* mouse cursor while a zoom box is drawn; 0 the library's own */
    QCP_nCURSORHOT = 2919,                  /* mouse cursor over hot spots; 0 the library's own */
    QCP_nCURSORB = 2920,                    /* mouse cursor while the zoom box is too small; 0 the
                                               library's own */
    QCP_nEDITDEFAULTSET = 2921,             /* the user changes: 1 the default set, 0 the custom set [1] */
    QCP_nNOHELP = 2922,                     /* no help in menu and dialogs */
    QCP_szHELPFILE = 2923,                  /* file that the help command opens; without it help is greyed
                                               ["qcgraphs.hlp"] */
    QCP_nMAINTITLEHOTSPOT = 2924,           /* title and subtitle are hot spots */
    QCP_nSUBTITLEHOTSPOT = 2925,            /* title lines above the graph are hot spots */
    QCP_nTITLEROWHOTSPOT = 2926,            /* title lines below the graph are hot spots */
    QCP_nCHARSET = 2927,                    /* character set of texts that are no UTF-8, and of the
                                               fonts. A short text that could be either is read as most
                                               other texts of the chart are */
    QCP_nRESERVED2928 = 2928,               /* kept for the host [1] */
    QCP_nPAGE2930 = 2930,                   /* first page of the customisation sheet: General [1] */
    QCP_nPAGE2931 = 2931,                   /* next page: Plot; Slices of a pie, More of a 3-D chart [1] */
    QCP_nPAGE2932 = 2932,                   /* page Subsets, 2-D types only [1] */
    QCP_nPAGE2933 = 2933,                   /* page Points, Graph only [1] */
    QCP_nPAGE2934 = 2934,                   /* page Font [1] */
    QCP_nPAGE2935 = 2935,                   /* page Color [1] */
    QCP_nPAGE2936 = 2936,                   /* page Style [1] */
    QCP_nPAGE2937 = 2937,                   /* page Axis, 2-D types only [1, PGraph 0] */
    QCP_nFIXEDFONT = 2938,                  /* texts keep their size when the chart is resized, and shrink
                                               only where it is too small for them */
    QCP_nCURSORC = 2939,                    /* mouse cursor over a separator between axes: a shape 1-11 or
                                               a handle [11] */
    QCP_naSUBSETHATCH = 2940,               /* fill of each subset: 0-5 horizontal, vertical, two
                                               diagonals, two crosses; else solid */
    QCP_nBAROUTLINECOLOR = 2941,            /* background of these hatches; -1 as the graph [-1] */
    QCP_nNOAXISEXPONENT = 2942,             /* the data themselves are divided by the power of ten of
                                               their scale; 0 only its numbers are. A live host gives whole
                                               new data undivided, but single values, appended ones, and
                                               those that go on from what it has read, divided as well */
    QCP_nBORDERSTYLE = 2943,                /* border of the graph: 0 shadow, 1 line, 2 none, 3 inset */
    QCP_nCLIPDATA = 2944,                   /* data may run over into neighbouring axes or out of the
                                               circle [PGraph 1] */
    QCP_fTOPTITLELINESIZE = 2945,           /* height of title lines above the graph, in text heights [1] */
    QCP_fBOTTOMTITLELINESIZE = 2946,        /* height of title lines below the graph, in text heights [1] */
    QCP_fAXISLABELSIZE = 2947,              /* size factor of axis numbers and point labels [1] */
    QCP_fCURSORPROMPTSIZE = 2948,           /* size factor of the values at data cursor and mouse [1] */
    QCP_fAXISTITLESIZE = 2949,              /* size factor of axis titles [1] */
    QCP_nLINEBREAKCHAR = 2950,              /* separator character: divides titles, labels, menus and
                                               number formats; 124 is the vertical bar [124] */
    QCP_nTABLEROWS = 2951,                  /* per table: rows; 0 hides the table */
    QCP_nTABLECOLUMNS = 2952,               /* per table: columns; 0 hides the table */
    QCP_naTABLECELLKINDS = 2953,            /* per table: cells row x columns + column: 0 text, else a
                                               sample code as in the legend */
    QCP_szaTABLECELLTEXTS = 2954,           /* per table: texts of the cells */
    QCP_dwaTABLECELLCOLORS = 2955,          /* per table: colours of texts and samples; 1 as the table */
    QCP_naTABLECELLHOTSPOTS = 2956,         /* per table: cells that are hot spots */
    QCP_nTABLEHEADERROWS = 2957,            /* per table: number of header rows */
    QCP_nTABLEHEADERCOLUMN = 2958,          /* per table: the first column is a header */
    QCP_naTABLECOLUMNWIDTHS = 2959,         /* per table: least width of each column, in characters */
    QCP_nTABLEVERTHEADER = 2960,            /* per table: a single header row is written: 0 across,
                                               1 upwards, 2 downwards */
    QCP_nTABLELOCATION = 2961,              /* per table: 0-7 around the graph, counter-clockwise from the
                                               top, 16 at QCP_nTABLELEFT and QCP_nTABLETOP; Graph and
                                               SGraph also: 8-15 the same inside the graph, 100 + axis
                                               across an axis */
    QCP_nTABLEBORDER = 2962,                /* per table: 0 shadow, 1 line, 2 none, 3 inset */
    QCP_nTABLEOPTION2 = 2963,               /* per table: back colour; 1 as its place [1] */
    QCP_nTABLEOPTION3 = 2964,               /* per table: colour of texts and lines; 1 as its place [1] */
    QCP_nTABLETEXTSIZE = 2965,              /* per table: text size in percent of the chart's text [100] */
    QCP_nTABLETYPE = 2966,                  /* per table, across an axis: 0 as wide as it, 1 left,
                                               2 centred, 3 right, 4-7 the same at the bottom, 8 and
                                               9 columns follow the points; + 100: as wide as the table
                                               before, when their least widths add up to the same */
    QCP_nTABLEOPTION4 = 2967,               /* per table: lines: 0 none, 1 vertical, 2 horizontal, 3 both */
    QCP_nTABLESHOW = 2968,                  /* per table: the table is shown */
    QCP_naTABLECELLJUSTIFY = 2969,          /* per table: 0 left, 1 centred, 2 right */
    QCP_szTABLEFONTFACE = 2970,             /* per table: face name of the cells ["Arial"] */
    QCP_szaTABLECELLFONTS = 2971,           /* per table: face name of single cells; empty as the table */
    QCP_nSYMBOLOPTION = 2972,               /* kept for the host */
    QCP_nTABLEWIDECODES = 2973,             /* line samples of legend and tables are plain lines, not rows
                                               of boxes */
    QCP_nTABLENARROWSYMBOLS = 2974,         /* symbol samples of legend and tables have no box behind them */
    QCP_nLEGENDSTYLE = 2975,                /* 0 names under their samples, 1 beside them; a legend for
                                               each axis: 2 in its frame, 3 above it, 4 over the data, 5 in
                                               a column */
    QCP_nRESERVED2976 = 2976,               /* kept for the host */
    QCP_nWORKINGTABLE = 2977,               /* table that the properties marked "per table" mean, 0-19;
                                               other values change nothing */
    QCP_nMODALDIALOGS = 2978,               /* dialogs are modal, and the chart acts when they have closed */
    QCP_nDIALOGSTOPMOST = 2979,             /* other dialogs stay on top */
    QCP_nCLOSEONDEACTIVATE = 2980,          /* other dialogs close when the user leaves them */
    QCP_nDIALOGRESULT = 2981,               /* button that closed the sheet: 1 OK, 2 Cancel, 12321 Apply,
                                               1109 Original, 1015 Export, 1016 Maximize */
    QCP_nLEGENDNUDGEX = 2982,               /* left margin of the image in hundredths of the text size,
                                               -10000 to 10000 */
    QCP_nLEGENDNUDGEY = 2983,               /* right margin */
    QCP_nGRAPHNUDGEX = 2984,                /* top margin */
    QCP_nGRAPHNUDGEY = 2985,                /* bottom margin */
    QCP_szUNITPREFIXES = 2986,              /* letters for 10^-12, 10^-9 ... 10^12 in axis numbers, each
                                               with a blank; 16 characters ["p n u m K M B T"] */

    /* Graph, SGraph and PGraph */
    QCP_szXAXISTITLE = 3000,                /* title of the bottom X axis ["X Axis"] +3-D */
    QCP_naAXISSUBSETS = 3001,               /* number of subsets on each stacked axis, at most six entries;
                                               empty: one axis with all */
    QCP_naGRAPHANNOTAXIS = 3002,            /* axis of each graph annotation */
    QCP_naHORZLINEANNOTAXIS = 3003,         /* axis of each horizontal line */
    QCP_naVERTLINEANNOTAXIS = 3004,         /* kept for the host */
    QCP_szYAXISTITLE = 3005,                /* per axis: title of the left scale; a histogram has it below
                                               the graph, percentages have their own. "Power|3" has point
                                               symbol 2 in front of "Power" ["Y Axis #1", 3-D "Y Axis"]
                                               +3-D */
    QCP_nWORKINGAXIS = 3006,                /* stacked axis that the properties marked "per axis" mean,
                                               0-5; 0 again after every rebuild */
    QCP_faAXISPROPORTIONS = 3007,           /* share of the height for each axis or axis group, 0.05-0.95;
                                               together 1 */
    QCP_naEXTRALEGENDAXIS = 3008,           /* axis of each legend entry in QCP_szaEXTRALEGENDTEXTS */
    QCP_nLOGDECADETICKS = 3009,             /* logarithmic numbers: 1 powers of ten, whose exponents also
                                               stand behind texts of the host (0xF8B), 0 written out [1] */
    QCP_nLIMITZONES = 3010,                 /* limit zones, with one axis: 0 none, 1 upper, 2 lower, 3 both.
                                               They and their texts have the colour QCP_nGRAPHFORE */
    QCP_nCOMPARISONMETHOD = 3011,           /* per axis: default set: plotting method of the comparison
                                               subsets and of those on the right scale, unless
                                               QCP_naSUBSETMETHODS or QCP_nCOMPARENORMAL is set; 2-D:
                                               lines, steps, splines, points and ribbons only; 3-D: with
                                               scatter +3-D */
    QCP_nCOMPARISONMETHOD2 = 3012,          /* per axis: as QCP_nCOMPARISONMETHOD, in the custom set +3-D */
    QCP_daXDATA = 3013,                     /* X values in double precision, while QCP_nDOUBLEXDATA is on;
                                               else unused +3-D */
    QCP_daYDATA = 3014,                     /* Y values in double precision, while QCP_nDOUBLEYDATA is on;
                                               else unused +3-D */
    QCP_dUPPERLIMIT = 3015,                 /* value where the upper limit zone begins */
    QCP_nDOUBLEXDATA = 3016,                /* X values are in QCP_daXDATA +3-D */
    QCP_nDOUBLEYDATA = 3017,                /* Y values are in QCP_daYDATA +3-D */
    QCP_nDATETIMEMODE = 3018,               /* X values are serial dates: 1 or 2 their convention, as for
                                               QCcreateserialdate; before 1900 only 2. 0 numbers */
    QCP_dBARWIDTH = 3019,                   /* width of bars: on a Graph in point spacings, 0.25-1.5, on
                                               an SGraph in units of X; 0 automatic: where X values stand at
                                               uneven distances, the closest ones decide, and a width of the
                                               host's own shows several subsets better */
    QCP_dLOWERLIMIT = 3020,                 /* value where the lower limit zone begins */
    QCP_nHIGHLOWTYPE = 3021,                /* per axis: high-low figures of its subsets: 1 bar, 2 stick
                                               from high to low, 3 high, low, close, 4 high, low, open,
                                               close, 5 candle stick of the same, filled where the close
                                               is higher */
    QCP_nALLOWBAR = 3022,                   /* method menu: bars [1, PGraph 0] */
    QCP_structPIXELVALUES = 3023,           /* read only: GraphPositionRec: values of the last click on an
                                               axis, with QCP_nAXISHOTSPOTS, or on the graph area, with
                                               QCP_nSHIFTZOOM */
    QCP_daAPPENDYDATA = 3024,               /* appends points to QCP_daYDATA, see QCP_faAPPENDYDATA +3-D */
    QCP_szUPPERZONETEXT = 3025,             /* text in the upper limit zone ["Upper"] */
    QCP_nSWAPYSIDES = 3026,                 /* left and right scales change sides */
    QCP_nYAXISFORM = 3027,                  /* per axis: left scale: 0 ticks, numbers and title; 1 no
                                               numbers; 2 no title; 3 ticks only; without grid lines:
                                               4 title only; 5 hidden; 6 numbers at the edge of the graph
                                               +3-D */
    QCP_nRIGHTYAXISFORM = 3028,             /* per axis: right scale, as QCP_nYAXISFORM */
    QCP_nXAXISFORM = 3029,                  /* bottom X axis, as QCP_nYAXISFORM, 0-5 +3-D */
    QCP_szLOWERZONETEXT = 3030,             /* text in the lower limit zone ["Lower"] */
    QCP_nGRIDLINESTYLE = 3032,              /* grid: 0 thin, 1 thick, 2 dotted, 3 dashed, 4 one pixel +3-D */
    QCP_nNEGATEYLABELS = 3033,              /* per axis: left scale: numbers have the opposite sign +3-D */
    QCP_nNEGATERIGHTYLABELS = 3034,         /* per axis: right scale: numbers have the opposite sign */
    QCP_nYEXPONENTSET = 3035,               /* per axis: left scale: forced power of ten; 0 none +3-D */
    QCP_nYAXISTITLECOLOR = 3036,            /* per axis: left scale: text colour; 1 as the desk [1] +3-D */
    QCP_nRIGHTYAXISTITLECOLOR = 3037,       /* per axis: right scale: colour of numbers and title; 1 as the
                                               desk. PGraph: as the left scale [1] */
    QCP_nXAXISTITLECOLOR = 3038,            /* bottom X axis: text colour; 1 as the desk [1] +3-D */
    QCP_nYEXPONENT = 3040,                  /* per axis: left scale: power of ten in effect; numbers are
                                               divided by it. One that the host writes stays while
                                               QCP_nAUTOEXPONENT finds none +3-D */
    QCP_fSPARE1 = 3041,                     /* kept for the host [1] */
    QCP_fLEGENDSIZE = 3042,                 /* size factor of the legend texts [1, 3-D 0.8] +3-D +pie */
    QCP_nEXTENDYTICKS = 3043,               /* per axis: left scale: minor ticks run across the graph +3-D */
    QCP_nEXTENDRIGHTYTICKS = 3044,          /* per axis: right scale: minor ticks run across the graph,
                                               without a left scale only */
    QCP_nYSCALE = 3045,                     /* per axis: left: 0 automatic, 1 linear, 2 logarithmic, but
                                               linear where a value is 0 or below, unless the minimum is
                                               fixed above 0 [1] */
    QCP_nAXISSEPARATOR = 3046,              /* line between stacked axes: 0 none, 1 thin, 2 thick,
                                               3 double, 4 with X ticks. PGraph: see QCP_nPOLARANGLEOFFSET */
    QCP_nZOOMWORK1 = 3047,                  /* stacked axis at the top of the zoom box */
    QCP_nZOOMWORK2 = 3048,                  /* stacked axis at its bottom */
    QCP_rectGRAPHPIXELS = 3049,             /* read only: RECT of the graph area in window pixels +pie */
    QCP_nYRANGEMODE = 3050,                 /* per axis: range of the left scale: 0 automatic, 1 minimum
                                               fixed, 2 maximum fixed, 3 both, in any order; set the fixed
                                               values, too: in a window they are those of the sample data.
                                               PGraph: radii begin at 0 until the minimum is fixed or all are
                                               negative +3-D */
    QCP_rectAXISPIXELS = 3051,              /* read only: RECT of the working axis among the shown axes, in
                                               window pixels */
    QCP_szMARGINSAMPLE1 = 3052,             /* text whose width is kept free at the left of the graph, while
                                               horizontal lines are shown */
    QCP_szMARGINSAMPLE2 = 3053,             /* the same at the top, while vertical lines are shown */
    QCP_szMARGINSAMPLE3 = 3054,             /* as QCP_szMARGINSAMPLE1, at the right */
    QCP_dAXISMANUALMIN = 3055,              /* per axis: left scale: fixed or computed minimum; a stacked
                                               axis has QCP_dSTACKEDMIN +3-D */
    QCP_szMARGINSAMPLE4 = 3056,             /* as QCP_szMARGINSAMPLE2, at the bottom */
    QCP_nAUTOEXPONENT = 3057,               /* long axis numbers are divided by powers of ten [1] +3-D */
    QCP_daBESTFITCOEFFS = 3058,             /* read only: fitted curves of the last image, by cell: subset
                                               x 10 + power, subsets 0-13 */
    QCP_naAXISGROUPS = 3059,                /* numbers of consecutive axes that share one part of the
                                               graph; empty: each has its own */
    QCP_dAXISMANUALMAX = 3060,              /* per axis: left scale: fixed maximum, or the computed one; a
                                               stacked axis has QCP_dSTACKEDMAX [100, 3-D 10] +3-D */
    QCP_nAREANOTOPLINE = 3061,              /* areas have no line along their top */
    QCP_nHIGHLOWBODYCOLOR = 3062,           /* ticks and bodies of high-low figures have the colours of
                                               their own subsets, not of the first: risen candles that of
                                               the close, fallen ones that of the open */
    QCP_nRANGEMARGIN = 3063,                /* room around the data in automatic ranges, percent [5] +3-D */
    QCP_nPLOTLIMITMARGIN = 3064,            /* how far data may be drawn beyond the image,
                                               0-2000000000 logical units [5000] */
    QCP_nNOSUBSETSCROLL = 3065,             /* the user is not offered the scrolling of subsets; always so
                                               with several axes */
    QCP_nBREAKATNULLS = 3066,               /* missing points break a line; 0 joins across them */
    QCP_nALLOWSTEP = 3067,                  /* method menu: steps */
    QCP_naBESTFITDEGREE = 3068,             /* degree of each subset's curve; 0 as QCP_nBESTFITORDER */
    QCP_nVERTZOOMSCROLL = 3069,             /* the vertical scroll bar moves a zoomed range; with
                                               several axes the next rebuild ends it */
    QCP_nSCROLLSUBSETS = 3070,              /* default set: subsets shown at once while subsets scroll;
                                               0 all */
    QCP_szYAXISFORMAT = 3071,               /* per axis: left scale: prefix, number pattern and suffix,
                                               between separator characters: "$|,0.00| net". Zeros
                                               behind the point (all without one, so that whole numbers
                                               need "|,|") are the least decimals; a comma separates
                                               thousands */
    QCP_szRIGHTYAXISFORMAT = 3072,          /* per axis: right scale: the same */
    QCP_dZOOMRIGHTAXISMIN = 3073,           /* zoom window of the right scale; counts the shown axes. While
                                               QCP_nKEEPZOOM is on: the last zoom box */
    QCP_dZOOMRIGHTAXISMAX = 3074,           /* its high end [100] */
    QCP_nSCROLLSUBSETS2 = 3075,             /* as QCP_nSCROLLSUBSETS, in the custom set */
    QCP_nAREAPERCENT = 3076,                /* most points (areas: cells) that are drawn with the 3-D
                                               effect; 0 becomes 100 */
    QCP_nEXTENDXTICKS = 3078,               /* bottom X axis, not of a Graph: minor ticks run across the
                                               graph +3-D */
    QCP_nEXTENDTOPXTICKS = 3079,            /* top X axis: minor ticks run across the graph, without a
                                               bottom X axis only */
    QCP_naSUBSETSTOGRAPH1 = 3080,           /* default set: subsets to show; while subsets scroll: those
                                               that stay. Empty all */
    QCP_nPOINTSIZE = 3081,                  /* hot spots of points and marks of QCP_nMARKPOINTS: 0 normal,
                                               1 and 2 an eighth larger each +3-D */
    QCP_nLEGENDSTYLE2 = 3082,               /* legend at: 0 top, 1 bottom, 2 left, 3 right +3-D +pie */
    QCP_nAXISTITLEHOTSPOTS = 3083,          /* axis titles are hot spots */
    QCP_nAXISHOTSPOTS = 3084,               /* Y and X axes are hot spots; scrolling then rebuilds the
                                               whole image */
    QCP_naSUBSETSTOGRAPH2 = 3085,           /* as QCP_naSUBSETSTOGRAPH1, in the custom set */
    QCP_nAPPENDOPTION = 3086,               /* appended Y values of a Graph are not drawn at once */
    QCP_nPOINTSOPTION = 3087,               /* QCP_daBESTFITCOEFFS count X from the axis minimum */
    QCP_nRESERVED3088 = 3088,               /* kept for the host */
    QCP_naGRAPHANNOTHOTSPOT = 3089,         /* hot spots of single graph annotations; empty all +3-D */
    QCP_nAXISMETHOD = 3090,                 /* per axis: default set: plotting method, codes below; on a
                                               Graph 4-7 become 0 unless QCP_nNOSTACKING was set to 0
                                               before +3-D */
    QCP_nALLOWRIBBON = 3091,                /* method menu: ribbons */
    QCP_nTICKSFROMMINIMUM = 3092,           /* ticks and contour bands count from the axis minimum, not
                                               from multiples of the step +3-D */
    QCP_nFRACTIONSTEPS = 3093,              /* per axis: left scale: steps in halves down to 64ths */
    QCP_nRIGHTFRACTIONSTEPS = 3094,         /* per axis: right scale: steps in halves down to 64ths */
    QCP_nAXISMETHOD2 = 3095,                /* per axis: as QCP_nAXISMETHOD, in the custom set +3-D */
    QCP_nDATEINTERVAL = 3096,               /* automatic dates of a Graph: minutes between points; -1 day,
                                               -2 week, -3 month */
    QCP_nDATEPOINTSPERDAY = 3097,           /* points per day while that interval is in minutes */
    QCP_dDATESTART = 3098,                  /* automatic dates: serial date of the first point; its time
                                               starts the daily window */
    QCP_dDAILYWINDOWEND = 3099,             /* end of the hours of QCP_nDAILYWINDOW, fraction of a day */
    QCP_nGRIDLINES = 3100,                  /* default set: grid lines of: 0 X and Y, 1 Y, 2 X, 3 none;
                                               PGraph: 1 angles, 2 radii; Smith charts: 1 resistances,
                                               2 reactances +3-D */
    QCP_nLOGDECADELIMIT = 3101,             /* minor marks on logarithmic axes of fewer decades than this;
                                               0 becomes 7 */
    QCP_nPOINTSTYLE = 3102,                 /* least half size of point symbols in device pixels, 0-3; other
                                               values change nothing */
    QCP_naSUBSETMETHODS = 3103,             /* plotting method of each subset, in place of QCP_nAXISMETHOD:
                                               + 1000 right scale, + 2000 right and top, + 3000 top X axis;
                                               999 none */
    QCP_nPLOTTHINNING = 3104,               /* points nearer to the last one than a tenth of this are left
                                               out, logical units [3] */
    QCP_nGRIDLINES2 = 3105,                 /* as QCP_nGRIDLINES, in the custom set +3-D */
    QCP_nYTICKSIDE = 3106,                  /* per axis: left scale: ticks 0 inside, 1 outside, 2 no minor
                                               ones */
    QCP_nRIGHTYTICKSIDE = 3107,             /* per axis: right scale: the same */
    QCP_nXTICKSIDE = 3108,                  /* bottom X axis, not of a Graph: the same */
    QCP_nBARWIDTH = 3109,                   /* width of bars in pixels, with QCP_nFIXEDBARWIDTH [16] */
    QCP_nGRIDINFRONT = 3110,                /* default set: the grid is drawn over the data; PGraph: radius
                                               numbers are shown [PGraph 1] */
    QCP_nDRAGAXISSEPARATORS = 3111,         /* the user may drag the separators between stacked axes */
    QCP_nDST = 3112,                        /* date labels follow daylight saving time */
    QCP_nMINORSPACINGRULE = 3113,           /* Y numbers are drawn rotated */
    QCP_naBARHATCH = 3114,                  /* fill of each cell's bar, as QCP_naSUBSETHATCH; counts where
                                               QCP_dwaPOINTCOLORS colours the bar */
    QCP_nGRIDINFRONT2 = 3115,               /* as QCP_nGRIDINFRONT, in the custom set [PGraph 1] */
    QCP_nBAR3DEDGECOLOR = 3116,             /* outline of bars and surfaces, contour lines; -1 as the bar
                                               or the grid. 3-D: -1 the second colour of
                                               QCP_dwaSUBSETCOLORS with method 1, black with 2, which needs
                                               QCP_nSHADINGOUTLINES [-1] +3-D */
    QCP_dLEFTMARGIN = 3117,                 /* room at the left of the graph, in character widths [0.75] */
    QCP_dRIGHTMARGIN = 3118,                /* room at the right of the graph, in character widths [0.75] */
    QCP_dYLABELGAP1 = 3119,                 /* room beside Y numbers, in character widths [0.75] */
    QCP_nCOMPARENORMAL = 3120,              /* default set: comparison subsets are drawn like the others */
    QCP_nAXISTITLEOPTION2 = 3121,           /* Y titles begin at the top of the graph */
    QCP_nYLABELHOTSPOTS = 3122,             /* Y numbers are hot spots +3-D */
    QCP_daGRIDVALUES = 3123,                /* values of the axis numbers that are hot spots, by cell,
                                               0-198; the hot spot's id2 is the cell +3-D */
    QCP_fASPECTRATIO = 3124,                /* height / width of the graph; 0 free */
    QCP_nCOMPARENORMAL2 = 3125,             /* as QCP_nCOMPARENORMAL, in the custom set */
    QCP_nANNOTATIONOPTION2 = 3126,          /* arrow symbols touch the point with their tip */
    QCP_structDSTSTART = 3127,              /* DateTimeRec when daylight saving time starts: month, hour,
                                               weekday; day: the week of the month, 5 the last */
    QCP_structDSTEND = 3128,                /* when it ends */
    QCP_nDATETEXTSTYLE = 3129,              /* prompts and exports show seconds of dates */
    QCP_nCOMPARISONSUBSETS = 3130,          /* per axis: number of comparison subsets +3-D */
    QCP_faDRAWNAXISPROPORTIONS = 3131,      /* share of the height of each shown axis in the last image */
    QCP_dwaAPPENDPOINTCOLORS = 3132,        /* appends points to QCP_dwaPOINTCOLORS, see QCP_faAPPENDYDATA */
    QCP_nDATELABELFLAG = 3133,              /* date labels: 0 the first date stands below them, 1 it does
                                               not, 2 no midnight, am and pm; a Graph then has days, months
                                               or years at its top */
    QCP_nDATEHOURSTYLE = 3134,              /* hours: 0 as in the user's country (a Graph's times with
                                               minutes lack am and pm), 1 12 hours without am and pm,
                                               2 24 hours */
    QCP_nDATEDAYNAMES = 3135,               /* names of days: 0 three letters, 1 one letter, 2 none */
    QCP_nDATEMONTHNAMES = 3136,             /* names of months: 1 one letter, else three */
    QCP_nDATEYEARSTYLE = 3137,              /* years: 0 four digits, 1 two digits, 2 none */
    QCP_naHORZLINEANNOTHOTSPOT = 3138,      /* hot spots of single horizontal lines; empty all. A 3-D
                                               chart only keeps them */
    QCP_naVERTLINEANNOTHOTSPOT = 3139,      /* the same for vertical lines */
    QCP_nPIXELLINEWIDTHS = 3140,            /* lines in the window do not become wider with its size +3-D */
    QCP_nFIXEDBARWIDTH = 3141,              /* bars have the width QCP_nBARWIDTH; without a window not on
                                               paper, in metafiles and in pictures from 2500 pixels on.
                                               A 3-D chart only keeps it */
    QCP_fSPARE2 = 3142,                     /* kept for the host +3-D */
    QCP_nAXISEXPANDLOW = 3143,              /* per axis: left scale: share of the height that the data
                                               take, percent; 0 all */
    QCP_nAXISEXPANDSHIFT = 3144,            /* per axis: left scale: share left free below them, percent */
    QCP_nRIGHTEXPANDLOW = 3145,             /* per axis: right scale, as QCP_nAXISEXPANDLOW */
    QCP_nRIGHTEXPANDSHIFT = 3146,           /* per axis: right scale, as QCP_nAXISEXPANDSHIFT */
    QCP_nKEEPSUBSETORDER = 3147,            /* subsets with own methods are drawn in their order; 0 areas
                                               and bars before lines and points */
    QCP_nMULTIAXISSTYLE = 3149,             /* stacked axes are: 0 joined, 1 separated */
    QCP_szaAXISLABELLIST = 3150,            /* per axis: kept for the host */
    QCP_nEXTRAVALUES = 3151,                /* bars run from the Z value to the Y value, up or down, as in
                                               a waterfall */
    QCP_nMOUSEPROMPTPLACE = 3152,           /* values under the mouse are written: 1 top right, else top
                                               left; PGraph: always there */
    QCP_nAXISSEPARATION = 3153,             /* room between separated axes in percent of the text height,
                                               0-300 [100] */
    QCP_nZOOMBOXINVERT = 3154,              /* the zoom box is an inverted area, not an outline */
    QCP_naPOINTCOLORSUBSETS = 3155,         /* subsets that use QCP_dwaPOINTCOLORS; empty all +3-D */
    QCP_naPOINTTYPES = 3156,                /* symbol of each cell +3-D */
    QCP_naPOINTTYPESUBSETS = 3157,          /* subsets that use QCP_naPOINTTYPES; empty all +3-D */
    QCP_nGRIDLINESTYLEOVERRIDE = 3158,      /* extended ticks: 1 thick, 2 dotted, 3 dashed, 4 one pixel,
                                               5 thin; 0 as the grid */
    QCP_nGRIDLINECOLOR = 3159,              /* colour of minor ticks and their grid lines; 1 as the graph.
                                               Pie: lines to the labels, 2 short ones; not kept in chart
                                               files [1] +pie */
    QCP_nCUSTOMYGRIDNUMBERS = 3160,         /* per axis: left scale: the host may rewrite the numbers, see
                                               notification 0xF8B +3-D */
    QCP_nCUSTOMRIGHTYGRIDNUMBERS = 3161,    /* per axis: right scale: the same */
    QCP_structCUSTOMGRIDNUMBER = 3162,      /* CustomGridNumberRec that the host may rewrite in
                                               notification 0xF8B +3-D */
    QCP_nCUSTOMXGRIDNUMBERS = 3163,         /* bottom X axis: the same as QCP_nCUSTOMYGRIDNUMBERS. On a
                                               date axis Value is the serial date: a host can write months
                                               there, which an SGraph names only once +3-D */
    QCP_nMENUGRID = 3164,                   /* menu: grid lines [1] */
    QCP_nMENUPLOTMETHOD = 3165,             /* menu: plotting method [1] */
    QCP_nMENUGRIDINFRONT = 3166,            /* menu: grid in front [1] */
    QCP_nMENUCOMPARENORMAL = 3167,          /* menu: comparison subsets as normal */
    QCP_nMENUMARKPOINTS = 3168,             /* menu: mark data points [1] */
    QCP_nMENUANNOTATIONS = 3169,            /* menu: annotations, while QCP_nALLOWANNOTATIONS is on [1] */
    QCP_nMENUUNDOZOOM = 3170,               /* menu: undo zoom, while QCP_nZOOMDIRECTION is not 0 [1] */
    QCP_dYLABELGAP2 = 3171,                 /* room between Y ticks and numbers, in character widths [0.25] */
    QCP_dVERTGAP1 = 3172,                   /* room below X numbers, in text heights */
    QCP_dVERTGAP2 = 3173,                   /* room between X ticks and numbers, in text heights [0.05] */
    QCP_dGRAPHANNOTSIZE = 3174,             /* size factor of the figures of graph annotations [1] +3-D */
    QCP_nUSEVISIBLELISTS = 3175,            /* ranges follow the subsets and points that are shown */
    QCP_nANNOTATIONTEXTBACK = 3176,         /* colour behind the texts of graph annotations; 1 none [1] */
    QCP_nPLOTSHADOWS = 3177,                /* lines and points cast shadows too */
    QCP_nBARSHADEMIN = 3178,                /* narrowest bar with shading, logical units; 0 no shading */
    QCP_nINTEGERSTEPS = 3179,               /* per axis: left scale: no step below 1 */
    QCP_nRIGHTINTEGERSTEPS = 3180,          /* per axis: right scale: no step below 1 */
    QCP_nXINTEGERSTEPS = 3181,              /* bottom X axis: no step below 1 */
    QCP_nTOPXINTEGERSTEPS = 3182,           /* top X axis: no step below 1 */
    QCP_nMAXGRIDLABELS = 3183,              /* per axis: left scale: most numbers; 0 means 14 */
    QCP_nRIGHTMAXGRIDLABELS = 3184,         /* per axis: right scale: most numbers; 0 means 14 */
    QCP_nXMAXGRIDLABELS = 3185,             /* bottom X axis: most numbers; 0 means 14 */
    QCP_nTOPXMAXGRIDLABELS = 3186,          /* top X axis: most numbers; 0 means 14 */
    QCP_szaGRAPHANNOTFONT = 3187,           /* font of each graph annotation; empty the label font +3-D */
    QCP_faGRAPHANNOTSIZE = 3188,            /* size factor of each annotation's text; 0 means 1 +3-D */
    QCP_naGRAPHANNOTBOLD = 3189,            /* bold texts of single annotations; without an entry as the
                                               label font +3-D */
    QCP_naGRAPHANNOTITALIC = 3190,          /* italic texts of single annotations +3-D */
    QCP_naGRAPHANNOTUNDERLINE = 3191,       /* underlined texts of single annotations +3-D */
    QCP_naVISIBLEAXES = 3199,               /* read only: numbers of the axes that show a subset now */
    QCP_nDBLCLICKPROMPT = 3200,             /* a double click on a point shows its values */
    QCP_szaYAXISANNOTTEXT = 3201,           /* text of each Y-axis annotation, as QCP_szaXAXISANNOTTEXT */
    QCP_nSHOWANNOTATIONS2 = 3202,           /* as QCP_nSHOWANNOTATIONS, in the custom set +3-D */
    QCP_nSPAREPAIR = 3203,                  /* default set: kept for the host */
    QCP_nSPAREPAIR2 = 3204,                 /* as QCP_nSPAREPAIR, in the custom set */
    QCP_nSHIFTZOOM = 3205,                  /* the graph area is a hot spot; a zoom box needs the Shift key */
    QCP_nANNOTATIONPASS = 3208,             /* annotations are drawn over the data [1] +3-D */
    QCP_nPOINTHOTSPOTS = 3210,              /* data points, slices, cells of surfaces are hot spots, but no
                                               point that overlaps the one before: QCconvpixeltograph works
                                               everywhere +3-D +pie */
    QCP_nCURSORPAGESTEP = 3211,             /* points that the data cursor moves by a page key [20] +3-D */
    QCP_dMAXXGAP = 3212,                    /* a larger step in X starts a new line [1e+37] */
    QCP_daHORZLINEANNOTVALUE = 3213,        /* Y value of each horizontal line across the graph; the
                                               range of the axis does not follow it +3-D */
    QCP_szaHORZLINEANNOTTEXT = 3214,        /* text of each horizontal line; its place: codes below.
                                               PGraph: beside a circle stand only texts that begin with |R
                                               +3-D */
    QCP_nMARKPOINTS = 3215,                 /* default set: lines have symbols at the data points */
    QCP_naHORZLINEANNOTTYPE = 3216,         /* line type of each; + 1000 on the right scale +3-D */
    QCP_dwaHORZLINEANNOTCOLOR = 3217,       /* colour of each horizontal line; 1 as the graph +3-D */
    QCP_daVERTLINEANNOTVALUE = 3218,        /* X value of each vertical line across the graph; Graph: the
                                               point, from 1. Not on a PGraph +3-D */
    QCP_szaVERTLINEANNOTTEXT = 3219,        /* text of each vertical line; its place: codes below +3-D */
    QCP_nMARKPOINTS2 = 3220,                /* as QCP_nMARKPOINTS, in the custom set */
    QCP_naVERTLINEANNOTTYPE = 3221,         /* line type of each vertical line +3-D */
    QCP_dwaVERTLINEANNOTCOLOR = 3222,       /* colour of each vertical line; 1 as the graph +3-D */
    QCP_nANNOTATIONFORCE = 3223,            /* graph annotations are shown while QCP_nSHOWANNOTATIONS is
                                               off; a 3-D chart only keeps it */
    QCP_nSHOWXAXISANNOTATIONS = 3224,       /* the same for X-axis annotations */
    QCP_nRIGHTAXISSUBSETS = 3225,           /* per axis: how many of its last subsets use the right scale */
    QCP_nSHOWYAXISANNOTATIONS = 3226,       /* the same for Y-axis annotations */
    QCP_nSHOWHORZLINEANNOTATIONS = 3227,    /* the same for horizontal lines +3-D */
    QCP_nSHOWVERTLINEANNOTATIONS = 3228,    /* the same for vertical lines +3-D */
    QCP_nGRAPHANNOTATIONHOTSPOTS = 3229,    /* graph annotations are hot spots +3-D */
    QCP_nRIGHTSCALE = 3230,                 /* per axis: right scale, as QCP_nYSCALE [1] */
    QCP_nAXISANNOTATIONOPTION = 3231,       /* X-axis annotations are hot spots */
    QCP_nAXISANNOTATIONOPTION2 = 3232,      /* Y-axis annotations are hot spots */
    QCP_nHORZLINEHOTSPOTS = 3233,           /* horizontal lines are hot spots */
    QCP_nVERTLINEHOTSPOTS = 3234,           /* vertical lines are hot spots */
    QCP_nRIGHTEXPONENTSET = 3235,           /* per axis: right scale, as QCP_nYEXPONENTSET */
    QCP_dwaGRAPHANNOTCOLOR = 3236,          /* colour of each graph annotation +3-D */
    QCP_dwaXAXISANNOTCOLOR = 3237,          /* colour of each X-axis annotation; 1 as the graph */
    QCP_dwaYAXISANNOTCOLOR = 3238,          /* colour of each Y-axis annotation; 1 as the graph */
    QCP_nRIGHTRANGEMODE = 3240,             /* per axis: range of the right scale, as QCP_nYRANGEMODE */
    QCP_nGRAPHANNOTATIONSIZE = 3242,        /* text size of graph annotations in percent of the chart's
                                               text, 20-500 [75] +3-D */
    QCP_nAXISANNOTATIONSIZE = 3243,         /* text size of axis annotations, the same [75] */
    QCP_nLINEANNOTATIONSIZE = 3244,         /* text size of line annotations, the same [75, 3-D 100] +3-D */
    QCP_dRIGHTAXISMANUALMIN = 3245,         /* per axis: right scale: fixed minimum, or the computed one */
    QCP_naGRAPHANNOTTYPE = 3246,            /* figure of each graph annotation, codes below; + 1000 on the
                                               right scale; 30000 and more is not drawn +3-D */
    QCP_nKEEPZOOM = 3247,                   /* a zoom box is only measured, into the zoom windows; 2 draws
                                               it as a line */
    QCP_dZOOMXMIN = 3248,                   /* zoom window of the bottom X axis. While QCP_nKEEPZOOM is on:
                                               the last zoom box */
    QCP_dZOOMXMAX = 3249,                   /* its high end [100] */
    QCP_dRIGHTAXISMANUALMAX = 3250,         /* per axis: right scale: fixed or computed maximum [100] */
    QCP_nMANYVALUESLIMIT = 3251,            /* with more values than this, points are no hot spots [900000] */
    QCP_nWAITCURSORLIMIT = 3252,            /* with more data values than this, a build shows the wait
                                               cursor [10000] */
    QCP_nPOINTPAGE = 3253,                  /* first point shown, from 1 [1] */
    QCP_nALLOWAREA = 3254,                  /* method menu: areas [1, PGraph 0] */
    QCP_szRIGHTYAXISTITLE = 3255,           /* per axis: title of the right scale ["Right Y Axis #1"] */
    QCP_nRIGHTEXPONENT = 3256,              /* per axis: right scale: power of ten in effect */
    QCP_nXLABELUPWARDS = 3257,              /* rotated X numbers read upwards */
    QCP_dwaPOINTCOLORS = 3258,              /* colour of each cell, for the subsets in
                                               QCP_naPOINTCOLORSUBSETS +3-D */
    QCP_nALLOWMETHODMENU = 3260,            /* menu: plotting methods, with one axis only [1] +3-D */
    QCP_nZEROBASE = 3261,                   /* per axis: bars and areas stand on the zero line. An automatic
                                               range need not reach it: QCP_nYRANGEMODE fixes a minimum
                                               of 0 [1, 3-D 0] +3-D */
    QCP_nMANUALSPACING = 3262,              /* per axis: left scale: the host gives the steps +3-D */
    QCP_dAXISMINORSTEP = 3263,              /* per axis: left scale: step of minor ticks; without
                                               QCP_nMANUALSPACING the one drawn last [1] +3-D */
    QCP_dAXISTICKSTEP = 3264,               /* per axis: left scale: step of numbers and major ticks, the
                                               same [1] +3-D */
    QCP_nRIGHTMANUALSPACING = 3265,         /* per axis: right scale: the host gives the steps */
    QCP_dRIGHTAXISMINORSTEP = 3266,         /* per axis: right scale, as QCP_dAXISMINORSTEP [1] */
    QCP_dRIGHTAXISTICKSTEP = 3267,          /* per axis: right scale, as QCP_dAXISTICKSTEP [1] */
    QCP_dNULLDATAVALUE = 3268,              /* Y value that stands for missing data, as NaN always does; while
                                               it is 0, zeros are missing, but not in 3-D surfaces +3-D */
    QCP_nPLOTSIZE = 3269,                   /* symbols, lines: 0 small, 1 medium, 2 large, 3 tiny [1] +3-D */
    QCP_naSUBSETPOINTTYPES = 3270,          /* point symbol of each subset, codes below +3-D */
    QCP_naSUBSETLINETYPES = 3271,           /* line type of each subset, codes below [0, 1, 2 ...] +3-D */
    QCP_nALLOWBESTFITCURVE = 3272,          /* method menu: points with a fitted curve [1, PGraph 0] */
    QCP_nBESTFITORDER = 3273,               /* degree of fitted curves less 2 */
    QCP_nALLOWSPLINE = 3274,                /* method menu: splines [1, PGraph 0] */
    QCP_nPOINTSIZECLASS = 3275,             /* fineness of curves: 0 300, 1 500, 2 900, 3 1200, 4 2400, 5
                                               4800 samples [2] */
    QCP_faAPPENDYDATA = 3276,               /* appends count points, no more than QCP_nPOINTS, to every
                                               subset; the oldest leave. The source lists them in cell
                                               order, null means missing data. Only a Graph shows them at
                                               once; ranges follow at QCreinitialize +3-D */
    QCP_szaAPPENDPOINTLABELS = 3277,        /* appends count labels to QCP_szaPOINTLABELS, and the first
                                               ones leave. That list must be longer than what is appended:
                                               fill it first +3-D */
    QCP_nALLOWLINE = 3279,                  /* method menu: lines [1] +3-D */
    QCP_nALLOWPOINT = 3280,                 /* method menu: points [1] +3-D */
    QCP_nALLOWBESTFITLINE = 3281,           /* method menu: points with a fitted line [1, PGraph 0] */
    QCP_nZOOMDIRECTION = 3282,              /* zoom by mouse: 0 off, 1 across, 2 up, 3 both */
    QCP_nZOOMED = 3283,                     /* the graph is zoomed. A host undoes that with 0 and
                                               QCreinitialize; a Graph that was zoomed across needs
                                               QCP_nPOINTSPERPAGE and QCP_nPOINTPAGE, too */
    QCP_dZOOMAXISMIN = 3284,                /* zoom window of the left scale, as QCP_dZOOMRIGHTAXISMIN */
    QCP_dZOOMAXISMAX = 3285,                /* its high end [100] */
    QCP_nRIGHTMIRROR = 3286,                /* per axis: right scale: shown without subsets, as the left */
    QCP_nALLOWPOINTSLINE = 3287,            /* method menu: points and line [1] +3-D */
    QCP_nALLOWPOINTSSPLINE = 3288,          /* method menu: points and spline [1, PGraph 0] */
    QCP_nLINESYMBOLSPACING = 3289,          /* distance of symbols along monochrome lines, 0-9, from far to
                                               near [8] +3-D */
    QCP_nSHOWANNOTATIONS = 3290,            /* default set: graph, axis and line annotations are shown, and
                                               the host's own legend entries +3-D */
    QCP_daGRAPHANNOTX = 3291,               /* X value of each graph annotation, shown with
                                               QCP_nSHOWANNOTATIONS; Graph: the point, from 1; PGraph:
                                               degrees from the right, counter-clockwise +3-D */
    QCP_daGRAPHANNOTY = 3292,               /* Y value of each graph annotation +3-D */
    QCP_szaGRAPHANNOTTEXT = 3293,           /* text of each graph annotation; its place: codes below +3-D */
    QCP_nAXISANNOTATIONMIN = 3296,          /* how many of the following axis annotations a crowded group
                                               may take, 5-200 [20] */
    QCP_daXAXISANNOTVALUE = 3297,           /* X value of each X-axis annotation */
    QCP_szaXAXISANNOTTEXT = 3298,           /* text of each X-axis annotation: inside the graph, over the
                                               data; not drawn with horizontal bars */
    QCP_daYAXISANNOTVALUE = 3299,           /* Y value of each Y-axis annotation */
    QCP_naAUTOSTATCODES = 3300,             /* statistical subsets to add at the next rebuild, codes below;
                                               emptied by it. Only without X values */
    QCP_nNOSTACKING = 3305,                 /* a Graph has no stacked methods: 4-7, 30 and 31 become lines, 19
                                               and 20 horizontal bars [1] */
    QCP_nLASTPOINTPAGE = 3310,              /* start with the last page of points */
    QCP_nSELECTEDPOINTS = 3315,             /* default set: points shown: 0 by pages, 1 those of
                                               QCP_naPOINTSTOGRAPH1 */
    QCP_nCONTOURLINESLEGEND = 3317,         /* contour lines have the colour legend too */

    /* Graph and PGraph */
    QCP_nCONTOURMAXDECIMALS = 3318,         /* most decimals of the contour scale plus 1; 0 no limit. An
                                               SGraph takes it from stored charts only */
    QCP_nSELECTEDPOINTS2 = 3320,            /* as QCP_nSELECTEDPOINTS, in the custom set */
    QCP_nPOINTSPERPAGE = 3325,              /* default set: points shown at once, from 2 on; 0 all. More
                                               than there are becomes 0 */
    QCP_nPOINTSPERPAGE2 = 3330,             /* as QCP_nPOINTSPERPAGE, in the custom set */
    QCP_nPAGINGREDRAW = 3331,               /* scrolling through points redraws the data only */
    QCP_naPOINTSTOGRAPH1 = 3335,            /* default set: points to show while QCP_nSELECTEDPOINTS is on */
    QCP_naPOINTSTOGRAPH2 = 3340,            /* as QCP_naPOINTSTOGRAPH1, in the custom set */
    QCP_nPOINTLABELORIENT = 3345,           /* default set: point labels: 0 automatic (vertical where
                                               points stand close), 1 vertical, 2 horizontal, 3 slanted */
    QCP_nPOINTLABELORIENT2 = 3350,          /* as QCP_nPOINTLABELORIENT, in the custom set */
    QCP_nGRAPHTABLE = 3355,                 /* default set: 0 the graph, 1 its data table, 2 both */
    QCP_nGRAPHTABLE2 = 3360,                /* as QCP_nGRAPHTABLE, in the custom set */
    QCP_nTABLEALLSUBSETS = 3365,            /* default set: data table lists: 0 the drawn subsets, 1 all */
    QCP_nTABLEALLSUBSETS2 = 3370,           /* as QCP_nTABLEALLSUBSETS, in the custom set */
    QCP_nTABLECELLHOTSPOTS = 3400,          /* cells of a Graph's data table are hot spots */
    QCP_nALLOWHISTOGRAM = 3401,             /* method menu: histogram, with one axis only */
    QCP_naPOINTLABELSTEPS = 3403,           /* steps that are allowed between labelled points: 5, 10, 20, 50
                                               ... for round numbers; empty any */
    QCP_nWANTEDPOINTLABELS = 3404,          /* number of point labels aimed at [10] */
    QCP_nPOINTLABELSTEPMINIMUM = 3405,      /* with fewer points than this, all are labelled [25] */
    QCP_dSTACKEDMAX = 3406,                 /* maximum of a stacked axis if QCP_nYRANGEMODE fixes it;
                                               0 none */
    QCP_nRESERVED3407 = 3407,               /* kept for the host [10000] */
    QCP_nFEWPOINTSPAGE = 3408,              /* the Points page lists the first 15 points only */
    QCP_szPOINTLABELSAMPLE = 3409,          /* text that is measured in place of the widest point label */
    QCP_szGRIDNUMBERSAMPLE = 3410,          /* number that is measured in place of the widest value in
                                               the data table. Values with thousands separators get more
                                               room than they need, and are small: a shorter number
                                               makes them larger. Stacked polar charts: text at the
                                               centre */
    QCP_nALLOWBESTFITLINE2 = 3413,          /* method menu: a fitted line over the shown
                                               points [1, PGraph 0] */
    QCP_nALLOWBESTFITCURVE2 = 3414,         /* method menu: a fitted curve over the shown
                                               points [1, PGraph 0] */
    QCP_nAPPENDDIRECTION = 3415,            /* appended points enter: 1 at the end, 0 at the start [1] +3-D */
    QCP_nALLOWHORZBAR = 3416,               /* method menu: horizontal bars, with one axis only */
    QCP_nLAYOUTOPTION3 = 3417,              /* first labelled point within a step */
    QCP_dSTACKEDMIN = 3418,                 /* minimum of a stacked axis, the same */
    QCP_nALLOWHORZBARSTACKED = 3419,        /* method menu: stacked horizontal bars */
    QCP_nNOFLATSUBSETS = 3420,              /* the data table lists statistics of a single value, too */
    QCP_nGRIDNUMBEROPTION = 3421,           /* values in the data table are written in the number format of
                                               their axis */
    QCP_nALLOWTABLE = 3422,                 /* the user may show a Graph's data table [1] */
    QCP_nSKIPWEEKENDS = 3423,               /* automatic dates leave out Saturdays and Sundays */
    QCP_nEXTRAVALUES2 = 3424,               /* stacks begin at the Z value of their point */
    QCP_nPOINTSCROLLPOSITIONS = 3425,       /* read only: positions of the horizontal scroll bar */
    QCP_nPOINTSCROLLSCALE = 3426,           /* read only: points for each of them [1] */
    QCP_fLINEXPAD = 3427,                   /* room at both ends of a Graph's X axis for lines and points,
                                               in point spacings [0.5] */
    QCP_fAREAXPAD = 3428,                   /* the same for areas */
    QCP_fBARXPAD = 3429,                    /* the same for bars [0.5] */
    QCP_nMENUGRAPHTABLE = 3430,             /* menu: graph and table, while QCP_nALLOWTABLE is on [1] */
    QCP_nMENULABELORIENT = 3431,            /* menu: direction of point labels [1] */
    QCP_nMENUWHATTOTABLE = 3432,            /* menu: what the data table lists */
    QCP_nPOINTLABELROWS = 3433,             /* rows into which point labels may break at the separator
                                               character */
    QCP_nTABLEAREAGRID = 3434,              /* data table: lines: 0 none, 1 horizontal, 2 vertical, 3 both */

    /* SGraph and PGraph */
    QCP_nXEXPONENTSET = 3600,               /* bottom X axis: forced power of ten; 0 none +3-D */
    QCP_nXEXPONENT = 3605,                  /* bottom X axis: power of ten in effect +3-D */
    QCP_nXSCALE = 3610,                     /* bottom X axis: 0 automatic, 1 linear, 2 logarithmic [1] */
    QCP_nXRANGEMODE = 3615,                 /* range of the bottom X axis, as QCP_nYRANGEMODE +3-D */
    QCP_dXMANUALMIN = 3620,                 /* bottom X axis: fixed minimum, or the computed one +3-D */
    QCP_dXMANUALMAX = 3625,                 /* bottom X axis: fixed maximum, or the computed
                                               one [100, 3-D 10] +3-D */
    QCP_nINCLUDEDATALABELS = 3630,          /* default set: points, not bars, have labels, while
                                               QCP_nDATALABELSALLOWED is not 0 +3-D */
    QCP_nINCLUDEDATALABELS2 = 3635,         /* as QCP_nINCLUDEDATALABELS, in the custom set +3-D */
    QCP_nALLOWBUBBLE = 3640,                /* method menu: bubbles, with one axis only; method 12 draws
                                               plain points without it */
    QCP_nBUBBLESIZE = 3641,                 /* bubbles: 0 small, 1 medium, 2 large [1] */
    QCP_nDATALABELSALLOWED = 3642,          /* labels of points: 0 none, 1 their values, where these have
                                               room, 2 the point's name, 3 QCP_szaDATAPOINTLABELS [1, 3-D 0]
                                               +3-D */
    QCP_szaDATAPOINTLABELS = 3643,          /* label of each cell +3-D */
    QCP_nXMANUALSPACING = 3644,             /* bottom X axis, not of dates: the host gives the steps +3-D */
    QCP_dXMINORSTEP = 3645,                 /* bottom X axis, as QCP_dAXISMINORSTEP [1] +3-D */
    QCP_dXTICKSTEP = 3646,                  /* bottom X axis, as QCP_dAXISTICKSTEP [1] +3-D */
    QCP_nALLOWSTICK = 3648,                 /* method menu: sticks [1, PGraph 0] */
    QCP_nDATEZOOMSCROLL = 3652,             /* the horizontal scroll bar moves a zoomed X axis */
    QCP_nFEWPOINTSPAGE2 = 3653,             /* as QCP_nFEWPOINTSPAGE, the same value */
    QCP_nPOINTLABELORIENTX = 3654,          /* X numbers of an SGraph: 0 level, else turned */
    QCP_nXZEROPAD = 3655,                   /* X numbers have leading zeros */
    QCP_dNULLXVALUE = 3656,                 /* X value that stands for missing data in an SGraph, a PGraph
                                               and 3-D scatter; set another one where 0 is a value, as in a
                                               calibration or the angle 0 of a PGraph +3-D */
    QCP_nCOMPARISONPASS = 3657,             /* the image build is drawing the comparison subsets */
    QCP_faAPPENDXDATA = 3658,               /* appends points to QCP_faXDATA, see QCP_faAPPENDYDATA; Graph
                                               too +3-D */
    QCP_daAPPENDXDATA = 3659,               /* appends points to QCP_daXDATA, see QCP_faAPPENDYDATA; Graph
                                               too +3-D */
    QCP_nLASTSUBSETS = 3661,                /* number of the last subsets that use the top X axis */
    QCP_nTOPXSCALE = 3662,                  /* top X axis: 0 automatic, 1 linear, 2 logarithmic [1] */
    QCP_nTOPXEXPONENTSET = 3663,            /* top X axis: forced power of ten in the numbers; 0 none */
    QCP_nTOPXRANGEMODE = 3664,              /* range of the top X axis, as QCP_nYRANGEMODE */
    QCP_dTOPXMANUALMIN = 3665,              /* top X axis: fixed minimum, or the computed one */
    QCP_dTOPXMANUALMAX = 3666,              /* top X axis: fixed maximum, or the computed one [100] */
    QCP_szTOPXAXISTITLE = 3667,             /* title of the top X axis ["Top X Axis"] */
    QCP_nTOPXEXPONENT = 3668,               /* top X axis: power of ten in effect */
    QCP_nTOPXMANUALSPACING = 3669,          /* top X axis: the host gives the steps */
    QCP_dTOPXMINORSTEP = 3670,              /* top X axis, as QCP_dAXISMINORSTEP [1] */
    QCP_dTOPXTICKSTEP = 3671,               /* top X axis, as QCP_dAXISTICKSTEP [1] */
    QCP_nTOPXMIRROR = 3672,                 /* top X axis: shown without subsets, like the bottom one */
    QCP_nSWAPXSIDES = 3673,                 /* bottom and top X axis change places */
    QCP_nNEGATEXAXIS = 3674,                /* bottom X axis: numbers have the opposite sign; PGraph:
                                               angles run clockwise +3-D */
    QCP_nNEGATETOPXAXIS = 3675,             /* top X axis: numbers have the opposite sign */
    QCP_nTOPXAXISFORM = 3676,               /* top X axis, as QCP_nXAXISFORM */
    QCP_nTOPXAXISTITLECOLOR = 3677,         /* top X axis: colour of numbers and title; 1 as the desk [1] */
    QCP_szXAXISFORMAT = 3678,               /* bottom X axis, as QCP_szYAXISFORMAT */
    QCP_szTOPXAXISFORMAT = 3679,            /* top X axis, as QCP_szYAXISFORMAT */
    QCP_nALLOWCONTOURLINES = 3680,          /* method menu: contour lines */
    QCP_nALLOWCONTOURCOLORS = 3681,         /* method menu: contour colours */
    QCP_dCONTOURMIN = 3682,                 /* contour scale: fixed minimum. 3-D chart: Z axis +3-D */
    QCP_dCONTOURMAX = 3683,                 /* contour scale: fixed maximum. 3-D chart: Z
                                               axis [100, 3-D 10] +3-D */
    QCP_nZRANGEMODE = 3684,                 /* range of the contour scale, as QCP_nYRANGEMODE. 3-D chart: Z
                                               axis +3-D */
    QCP_dCONTOURSTEP = 3685,                /* step of the contour scale; 0 automatic. 3-D chart: major
                                               step of the Z axis [3-D 1] +3-D */
    QCP_nCONTOURLABELSPACING = 3686,        /* distance of the numbers on contour lines, 0-9, from near to
                                               far; QCP_nINCLUDEDATALABELS shows them */
    QCP_nDAILYWINDOW = 3687,                /* a date axis leaves out weekends and the hours outside the
                                               daily window; data must not lie there */
    QCP_nTOPXTICKSIDE = 3689,               /* top X axis, as QCP_nXTICKSIDE */
    QCP_nCONTOURCOLORLEGEND = 3690,         /* contours have a colour scale in place of legend entries +3-D */
    QCP_szaCONTOURLEGENDTEXTS = 3691,       /* texts of the contour bands, while QCP_nCONTOURCOLORLEGEND is
                                               on; without one a band shows its values +3-D */
    QCP_nXLABELHOTSPOTS = 3692,             /* X numbers are hot spots +3-D */
    QCP_structEXTRAAXIS = 3693,             /* ExtraAxisRec: an X axis below the graph, by working axis 0-4 */
    QCP_structEXTRATOPAXIS = 3694,          /* the same above the graph */
    QCP_nCUSTOMTOPXGRIDNUMBERS = 3695,      /* top X axis: the same as QCP_nCUSTOMYGRIDNUMBERS */
    QCP_nMENUDATALABELS = 3696,             /* menu: data labels [1] */
    QCP_dZOOMTOPXMIN = 3697,                /* zoom window of the top X axis, as QCP_dZOOMXMIN [1] */
    QCP_dZOOMTOPXMAX = 3698,                /* its high end [100] */
    QCP_nCUSTOMEXTRAXGRIDNUMBERS = 3699,    /* per axis: extra X axis below the graph: the host may rewrite
                                               the numbers, see notification 0xF8B */
    QCP_nCUSTOMEXTRATOPXGRIDNUMBERS = 3700, /* per axis: the same above the graph */
    QCP_nPOLARMODE = 3800,                  /* 0 polar, 1 Smith chart, 2 stacked polar, 3 mirrored Smith
                                               chart; other values become 1 */
    QCP_nSMITHARCLIMIT = 3801,              /* Smith chart: arcs end before they crowd; 0 all are full [1] */
    QCP_nSMITHCENTERLINES = 3802,           /* lines through the centre of a Smith chart: 0 none, 1 across,
                                               2 also up [1] */
    QCP_nPOLARANGLEOFFSET = 3803,           /* direction of angle 0 on the screen, in degrees; the same
                                               value as QCP_nAXISSEPARATOR */
    QCP_dPOLARGRID1 = 3804,                 /* radius where the fine degree lines begin; 0 the centre */
    QCP_dPOLARGRID2 = 3805,                 /* radius where the major degree lines begin; 0 the centre */
    QCP_dPOLARGRID3 = 3806,                 /* radius where the lines of 30 degrees begin; 0 the centre */
    QCP_nPOLARCLIPMINIMUM = 3807,           /* radii below the minimum are drawn at the minimum; else they
                                               go on beyond the centre, to the opposite side */

    /* Pie */
    QCP_nGROUPPERCENT = 3900,               /* default set: slices of this percentage and under are joined,
                                               1-5; 0 none */
    QCP_nGROUPPERCENT2 = 3905,              /* as QCP_nGROUPPERCENT, in the custom set */
    QCP_nDATALABELTYPE = 3910,              /* default set: slices show: 0 percentages, 1 values */
    QCP_nDATALABELTYPE2 = 3915,             /* as QCP_nDATALABELTYPE, in the custom set */
    QCP_nDBLCLICKEXPLODE = 3920,            /* a double click on its label takes a slice out: 1 in all
                                               pies, 2 in the current one; 0 off */
    QCP_nPIELABELMODE = 3921,               /* slice labels: 0 name and value, 1 value, 2 name, 3 none */
    QCP_nPIENOCENTER = 3922,                /* the pie has a legend; without one it may stand in the middle
                                               of the image */
    QCP_nPIEHATCH = 3923,                   /* hatches in colour too, as QCP_naSUBSETHATCH says */
    QCP_nPIESIZE = 3924,                    /* direction of the first slice, in degrees [95] */
    QCP_nMENUDATALABELTYPE = 3925,          /* menu: percentages or values [1] */
    QCP_nMENUGROUPPERCENT = 3926,           /* menu: joined slices [1] */
    QCP_nPIEOUTLINE = 3927,                 /* no drop shadow in the 3-D look [1] */
    QCP_nPIEMARGIN = 3928,                  /* room for labels at each side, 0-80 characters; 0 measured */
    QCP_nPIEDIAMETER = 3929,                /* radius in percent of the image width; 0 as large as possible */

    /* 3-D chart */
    QCP_szZAXISTITLE = 4000,                /* title of the Z axis ["Z Axis"] */
    QCP_nROTATION = 4001,                   /* angle of the view, 0-359 degrees */
    QCP_nALLOWANIMATION = 4002,             /* the user may start the rotation [1] */
    QCP_nANIMATE = 4003,                    /* the chart turns by itself */
    QCP_nROTATIONSTEP = 4004,               /* step of the rotation: 0-9 for 15, 10, 5, 2, 1, -1, -2, -5,
                                               -10, -15 degrees [2] */
    QCP_nROTATIONDETAIL = 4005,             /* while it turns: 0 wire frame, 1 as set, 2 every detail */
    QCP_nROTATIONSCROLLBAR = 4006,          /* a horizontal scroll bar turns the chart [1] */
    QCP_nHEIGHTSCROLLBAR = 4007,            /* a vertical scroll bar moves the eye up and down [1] */
    QCP_nVIEWINGHEIGHT = 4008,              /* height of the eye, -50 to 50 */
    QCP_nCONTOURNOOUTLINES = 4009,          /* contour colours have no edges */
    QCP_nBOUNDINGBOX = 4010,                /* the edges of the whole box are drawn: 0 while the chart
                                               turns, 1 always, 2 never */
    QCP_nANIMATIONINTERVAL = 4011,          /* time between two steps of the rotation, milliseconds [200] */
    QCP_nMESHWALLS = 4012,                  /* a surface has side walls */
    QCP_nPOLYMODE = 4013,                   /* 0 and 1 surface, 2 bars, 3 QCP_structPOLYGONS, 4 scatter */
    QCP_structPOLYGONS = 4014,              /* count faces as Polygon3D, for QCP_nPOLYMODE 3 */
    QCP_nXWALLCOLOR = 4015,                 /* colour of the floor; 1 none [1] */
    QCP_nYWALLCOLOR = 4016,                 /* colour of the back walls; 1 none [1] */
    QCP_nZAXISTITLECOLOR = 4017,            /* colour of Z numbers and title; 1 as the grid [1] */
    QCP_nZAXISSTYLE = 4018,                 /* Z axis: 0 all, 1 no numbers, 2 no title, 3 neither, 4 title
                                               only, 5 hidden */
    QCP_nZMANUALSTEPS = 4019,               /* Z axis: the host gives the steps */
    QCP_dZMINORSTEP = 4020,                 /* Z axis: step of minor ticks [1] */
    QCP_nEXTENDZTICKS = 4021,               /* Z axis: grid lines at minor ticks too */
    QCP_fPERSPECTIVE = 4022,                /* depth of the perspective, below 0: nearer to 0 is stronger,
                                               and the chart larger [-25] */
    QCP_nNEGATEZAXIS = 4023,                /* Z numbers have the opposite sign */
    QCP_n2DCONTOUR = 4024,                  /* flat contour: 0 none, 1 lines on top, 2 lines at the bottom,
                                               3 colours on top, 4 colours at the bottom */
    QCP_nMENU2DCONTOUR = 4025,              /* the user may choose a flat contour [1] */
    QCP_nCONTOURLEGEND3D = 4026,            /* contour colours have a legend [1] */
    QCP_dCONTOURSTEP3D = 4027,              /* step of the contour colours; 0 as the Y axis, and so is one
                                               that would give more than 1024 bands */
    QCP_dCONTOURMIN3D = 4028,               /* contour colours: fixed minimum [1] */
    QCP_dCONTOURMAX3D = 4029,               /* contour colours: fixed maximum [100] */
    QCP_nCONTOURRANGEMODE3D = 4030,         /* range of the contour colours, as QCP_nYRANGEMODE */
    QCP_nSHADINGSTYLE = 4031,               /* shaded surfaces are: 0 white, 1 in their colours [1] */
    QCP_nMESHREBUILD = 4032,                /* pens and brushes are made anew in every step of a rotation */
    QCP_nSHOWZLINEANNOTATIONS = 4035,       /* Z lines are shown while QCP_nSHOWANNOTATIONS is off */
    QCP_daZLINEANNOTVALUE = 4036,           /* Z value of each line across the box */
    QCP_szaZLINEANNOTTEXT = 4037,           /* text of each Z line */
    QCP_naZLINEANNOTTYPE = 4038,            /* line type of each Z line */
    QCP_dwaZLINEANNOTCOLOR = 4039,          /* colour of each Z line; 1 as the graph */
    QCP_daGRAPHANNOTZ = 4040,               /* Z value of each graph annotation */
    QCP_nANNOTATIONOPTION3D = 4041,         /* graph annotations with every method; 0 with scatter and wire
                                               frames only */
    QCP_nALLOWWIREFRAME = 4042,             /* method menu: wire frame [1] */
    QCP_nALLOWSURFACE = 4043,               /* method menu: surface [1] */
    QCP_nALLOWSHADING = 4044,               /* method menu: surface with shading [1] */
    QCP_nALLOWCONTOURING = 4045,            /* method menu: surface with contour colours [1] */
    QCP_nALLOWPIXELS = 4046,                /* method menu: pixels [1] */
    QCP_nDOUBLEZDATA = 4047,                /* Z values are in QCP_daZDATA */
    QCP_daZDATA = 4048,                     /* Z values in double precision, while QCP_nDOUBLEZDATA is on;
                                               else unused */
    QCP_faAPPENDZDATA = 4049,               /* appends points to QCP_faZDATA, see QCP_faAPPENDYDATA */
    QCP_dNULLZVALUE = 4050,                 /* Z value that stands for missing data in 3-D scatter; set
                                               another one where 0 is a value; also SGraph */
    QCP_nZEXPONENTSET = 4051,               /* Z axis: forced power of ten in the numbers; 0 none */
    QCP_nZEXPONENT = 4052,                  /* Z axis: power of ten in effect */
    QCP_daAPPENDZDATA = 4053,               /* appends points to QCP_daZDATA, see QCP_faAPPENDYDATA */
    QCP_nSHOWANGLE = 4054,                  /* the angle of the view is written on the image [1] */
    QCP_nCUSTOMZGRIDNUMBERS = 4055,         /* Z axis: the same as QCP_nCUSTOMYGRIDNUMBERS */
    QCP_nSHADINGOUTLINES = 4056,            /* shaded surfaces have edges */
    QCP_nZLABELHOTSPOTS = 4057,             /* Z numbers are hot spots */
    QCP_nMENUBOUNDINGBOX = 4058,            /* menu: edges of the box [1] */
    QCP_nMENUROTATION = 4059,               /* menu: rotation, while QCP_nALLOWANIMATION is on [1] */
    QCP_nMENUSHADING = 4060,                /* menu: flat contour, while QCP_nMENU2DCONTOUR is on [1] */
    QCP_nZINTEGERSTEPS = 4061               /* Z axis: no step below 1 */
};

/* Codes that several properties share

   Plotting methods of the 2-D types; others draw nothing
     all types: 0 line, 1 bar (PGraph: spoke), 2 points, 17 points and line
     Graph and SGraph: 21 step, 16 spline, 15 points and spline, 3 area, 22 ribbon; 8 points and fitted line,
     13 points and fitted curve; 11 high-low as QCP_nHIGHLOWTYPE says, 25-29 its figures 1-5, given to each of
     their subsets: 26 for high and low with a small QCP_dBARWIDTH are error bars
     Graph: 4 stacked area, 5 in percent; 6 stacked bar, 7 in percent; 18 horizontal bar, 19 stacked, 20 in
     percent; 30 stacked line, 31 in percent; 10 histogram; 9 and 14 as 8 and 13, fitted to the shown points
     SGraph: 4 sticks, 12 bubbles, 23 contour lines, 24 contour colours
     Over a logarithmic X axis a spline may run far out of the data between distant points; a line does not
   Plotting methods of the 3-D chart
     0 wire frame, 1 surface, 2 surface with shading, 3 pixels, 4 surface with contour colours
     scatter: 0 points, 1 lines, 2 both, 3 curtains
   Point symbols
     0 plus, 1 cross, 2 circle, 4 square, 6 diamond, 8 triangle, 10 triangle downwards; 3, 5, 7, 9, 11 these
     five shapes solid; 72 dash, 73 pixel, 92-99 arrows, clockwise from upwards
   Line types
     0 thin, 1 dashed, 2 dotted, 3 dash-dot, 4 dash-dot-dot; wider and wider: 9, 5, 10, 6, 11
     annotations also: 7 only a tick at the axis, 8 tick and grid line
   Samples of legend entries and table cells
     1-12 point symbols 0-11, 13-24 the same small, 25-36 the same large, 38-44 line types 0-6, 87-91 line
     types 9-13, 900 an empty place, others a bar
   Figures of graph annotations
     0 only the text, 1-36 as these samples, 37 pointer from the text, 72, 73 and 92-99 as point symbols
     38-44 and 87-91 begin a line of that sample, each 45 continues it
     46 and 47 set two corners, upper left and lower right, for a 48-54 rectangle, 56-62 rounded rectangle,
     64-70 ellipse in line types 0-6; 55, 63 and 71 are filled
     74 begins and 75 continues a shape, 76 closes and fills it, 77 ends it as a line
     84 begins and 85 continues a text, 86 writes it
   Places of annotation texts: the separator character and a letter in front, as in "|LLimit"
     points: c above, r above left, l above right, C below, R below left, L below right; e, E, d and D
     upwards: above, below, left, right; |H2.5|10|text at X 2.5 and Y 10; without a letter a free place, of
     figure 0 the point itself. Texts with a letter lie under filled figures
     horizontal lines: c centre, r right; L and R outside the graph, over the numbers of a scale there;
     QCP_szMARGINSAMPLE1 keeps room
     vertical lines: t top, c centre; H above and h below the graph, T and B the same, turned
   Statistical subsets
     1 minimum, 2 maximum, 3 average of all values; 4-6 average + 1 to 3 standard deviations, 7-9 average
     - 1 to 3; 51 sum, 52 minimum, 53 maximum, 54 average at each point; 55-60 as 4-9
     90 and 91 accumulated percentages, points sorted upwards and downwards */

#endif
