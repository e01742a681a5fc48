/* The exported functions of the charting library.

   A chart is made by QCcreate and named by the number that it returns. The host fills it with properties, numbers
   listed in qcproperties.h, and says QCreinitialize when it has set what belongs together. A window then shows the
   chart; a chart without one is drawn when a picture is asked for.

   Unless said otherwise functions return 1, and 0 when they failed. While QCP_nDEBUGOUTPUT is 1, misuse is explained on
   standard error or where SetDebugOutput says.

   Charts without a window can be made and used in any thread and in forked processes; threads take turns. Charts with
   a window stay with the thread of the windows. No thread waits for one that runs a notification handler.

   Numbers and dates are written as the user's system does; the names of months and days are English until
   QCchangeresources gives others. The file qcgrpcs.ini in the user's configuration folder may say otherwise, in a
   section [intl]: sDecimal, sThousand, sList, sDate and sTime are separators, iDate is 0 for month/day/year, 1 for
   day/month/year, 2 for year/month/day. */
#ifndef QCGRPCS_H
#define QCGRPCS_H

#include "qcplatform.h"
#include "qcproperties.h"

#ifdef __GNUC__
#pragma GCC visibility push(default)
#endif
#ifdef __cplusplus
extern "C" {
#endif

/* A place in the picture. The type says what is there, the ids which one:
   1 name of a subset, 2 name of a point, 3 graph area, 4 cell of the data table (subset, point), 5 data point (subset,
   point; pie: slice, pie), 6 graph annotation, 7 and 8 X- and Y-axis annotation, 9 and 10 horizontal and vertical line,
   11 title, 12 subtitle, 13 and 14 title lines above and below, 15 Y title (axis, 1 right), 16 X title, 17 Y axis,
   18 X axis or separator, 19-22 numbers left, right, below, above and 43 Z numbers (id2: cell of QCP_daGRIDVALUES),
   23 + table: its cell (row, column). With top 1, right 2, bottom 3 the place is a region: PtInRegion(left, x, y). */
typedef struct { int32_t left, top, right, bottom, type, id1, id2; } HotSpot;
typedef struct { int32_t month, day, year, hour, minute, second, weekday, dayOfYear; } DateTimeRec;

/* object types, for QCcreate */
enum {
    QCGRAPH = 300,     /* subsets of points over point labels or dates */
    QCPIECHART = 302,  /* one pie per subset, shown one at a time */
    QCSGRAPH = 304,    /* numeric, date or logarithmic X values */
    QCPGRAPH = 308,    /* polar and Smith charts */
    QCSGRAPH3D = 312   /* surfaces, bars and scatter in space */
};

/* Notifications: WM_COMMAND sent to the chart's parent with the control id in the low word of wParam, one of
   these in the high word, and the chart's window as lParam. The handler may set properties, rebuild or destroy
   the chart before it returns; a rebuild in the answer to 0xF79 does not send that again. */
enum {
    NotifyCursorPointChanged = 0xF71,
    NotifyLButtonDown = 0xF72,
    NotifyDoubleClick = 0xF73,
    NotifySetFocus = 0xF74,
    NotifyKillFocus = 0xF75,
    NotifyAutoResize = 0xF76,       /* a message for the chart from its host: see QCP_rectDESIGNRECT */
    NotifyReinitialized = 0xF79,
    NotifyZoomDone = 0xF7E,
    NotifyZoomUndone = 0xF7F,
    NotifyRButtonDown = 0xF80,
    NotifyMouseMove = 0xF81,
    NotifyRButtonDblClk = 0xF82,
    NotifyLButtonUp = 0xF83,
    NotifyRButtonUp = 0xF84,
    NotifyCursorMoved = 0xF85,
    NotifyCustomizeDone = 0xF86,    /* QCP_nDIALOGRESULT */
    NotifyMenuCommand = 0xF87,
    NotifyKeyDown = 0xF88,
    NotifyAxisSeparatorMoved = 0xF8A, /* 0xF89: QCP_faAXISPROPORTIONS keeps what the host set */
    NotifyCustomGridNumber = 0xF8B, /* a grid number may be rewritten: QCP_structCUSTOMGRIDNUMBER */
    NotifyCustomMenu = 0xF8C,
    NotifyHorzScroll = 0xF8D,       /* before a scroll; QCP_nSCROLLCODE and QCP_nSCROLLPOS may be changed */
    NotifyVertScroll = 0xF8E,
    NotifyPrintSettings = 0xF8F,    /* the user has chosen QCP_szPRINTERDEVICE */
    NotifyTableDragged = 0xF90,     /* 0xF91, 0xF92: the table's left or right edge */
    NotifyMButtonDown = 0xF93,
    NotifyMButtonDblClk = 0xF94,
    NotifyMButtonUp = 0xF95,
    NotifyAnnotationDropped = 0xF96
};

/* Message to the window that shows a chart in the place of its own (QCP_nALTTARGETWINDOW): paint again the RECT behind
   lParam, in units of the image, or everything when it is 0. */
enum { RepaintRequest = 3962 };

/* records of single properties; the layout is fixed */
/* 12 bytes. The last key press. */
typedef struct LastKeyRec {
    int32_t Key;                         /* virtual key code */
    int32_t RepeatCount;                 /* as the key message carries it */
    int32_t Flags;                       /* as the key message carries them */
} LastKeyRec;

/* 64 bytes. One grid number that the host may rewrite (notification 0xF8B). */
typedef struct CustomGridNumberRec {
    /* Which scale: 0 left, 1 right, 2 bottom X, 3 top X, 4 extra bottom X, 5 extra top X;
       3-D chart: 0 X, 1 Y, 2 Z */
    int32_t Kind;
    int32_t Axis;                        /* axis index */
    double Value;                        /* the number, at offset 8 */
    /* The text to draw, at offset 16; cut at 47 bytes when a host stores it */
    char Text[48];
} CustomGridNumberRec;

/* 24 bytes. Result of the last conversion of a window position into graph values. */
typedef struct GraphPositionRec {
    int32_t Axis;                        /* axis number; 4 unused bytes follow */
    double X;                            /* X value, at offset 8; PGraph: angle or real part */
    double Y;                            /* Y value; PGraph: radius or imaginary part */
} GraphPositionRec;

/* 120 bytes. Settings of one extra X axis. */
typedef struct ExtraAxisRec {
    int32_t Size;                        /* 120 */
    float Min;                           /* range; powers of ten on a logarithmic axis */
    float Max;
    char Title[64];                      /* cut at 63 bytes */
    float TickStep;                      /* step of numbers and major ticks; 0 automatic */
    float MinorStep;                     /* step of minor ticks */
    char Format[16];                     /* as QCP_szXAXISFORMAT; cut at 15 bytes */
    int32_t Placement;                   /* form as QCP_nXAXISFORM; 5 the axis is not in use */
    int32_t Unused;                      /* never read */
    int32_t NumbersNegated;              /* 1 numbers with the sign reversed */
    int32_t LogScale;                    /* 1 logarithmic */
    COLORREF Color;                      /* numbers and title; 1 desk foreground */
} ExtraAxisRec;

/* 64 bytes. One face in the box, which reaches from -10 to 10 along each axis. */
typedef struct Polygon3D {
    /* X, y, z of each corner; the fourth is ignored when VertexCount is 3 */
    float Vertex[4][3];
    int32_t VertexCount;                 /* 3 or 4; others are not drawn */
    COLORREF Color;                      /* used by plotting method 2 only */
    /* Shade level (bits 0-5) + 64 x row + 524288 x column; row or column 8001 belongs to no cell */
    uint32_t Flags;
    float DepthKey;                      /* for sorting */
} Polygon3D;

/* 28 bytes. The colours of a style set; 1 means transparent or as its surroundings. */
typedef struct ColorSetRec {
    COLORREF DeskBack;                   /* around the graph */
    COLORREF DeskFore;                   /* texts around the graph */
    COLORREF Shadow;
    COLORREF GraphFore;                  /* texts and lines inside the graph */
    COLORREF GraphBack;                  /* graph area */
    COLORREF TableFore;                  /* data table, lines and texts */
    COLORREF TableBack;                  /* data table */
} ColorSetRec;

/* 60 bytes. One font choice. */
typedef struct FontRec {
    char Face[48];                       /* 47 bytes and a zero */
    int32_t Bold, Italic, Underline;     /* 0 or 1 */
} FontRec;

/* 776 bytes. Common settings in one block, for QCsetglobal and QCgetglobal. Each member is a property too; a
   member that ends in 2 belongs to the custom set, its neighbour without the 2 to the default set. */
typedef struct GlobalPropertiesRec {
    int32_t ObjectType;                  /* only read */
    char MainTitle[48];                  /* texts have 47 bytes and a zero */
    char Subtitle[48];
    int32_t Subsets;                     /* stored as given, unlike QCP_nSUBSETS */
    int32_t Points;                      /* the same */
    int32_t MonochromeSymbols;
    int32_t PrintOrientation;            /* first choice of the print dialog */
    int32_t DoubleBuffer;
    int32_t PrintFlag;
    int32_t DataShadows;                 /* default set: 0 off, 1 shadow, 2 3-D */
    int32_t AllowCustomize;
    int32_t AllowExport;
    int32_t AllowMaximize;
    int32_t AllowPopupMenu;
    int32_t InteractionMode;             /* 0 reports only, 1 mouse and keys, 2 mouse only, 3 keys only */
    int32_t PageWidth;                   /* the page for which the chart's place was designed */
    int32_t PageHeight;
    RECT DesignRect;                     /* that place */
    int32_t UseCustomSet;                /* 0 the default set is in effect, 1 the custom set */
    int32_t ViewingStyle, ViewingStyle2; /* 0 colour, 1 monochrome, 2 monochrome with symbols */
    ColorSetRec MonochromeColors, MonochromeColors2;
    ColorSetRec Colors, Colors2;
    int32_t Precision, Precision2;       /* decimals of data values */
    int32_t FontSize, FontSize2;         /* 0 large, 1 medium, 2 small */
    FontRec MainTitleFont, MainTitleFont2;
    FontRec SubtitleFont, SubtitleFont2;
    FontRec LabelFont, LabelFont2;
    char TableFont[48], TableFont2[48];  /* face of the data table */
    int32_t SubsetLabelHotSpots;
    int32_t PointLabelHotSpots;
} GlobalPropertiesRec;

/* Charts */

/* Makes a chart of a type and returns its handle, 0 when that fails. With a parent the chart is a child window of it,
   at `rect` in the parent's pixels, and the handle is that window; WS_VISIBLE in `style` shows it. Without a parent
   there is no window. `rect` and a `controlId` other than 0 are always required. Given the handle of a chart, the
   function moves that chart into a new window with a new handle.
   A chart lives until QCdestroy, also when its window has ended before. A new one holds sample data. */
int QCcreate(int typeOrHandle, unsigned style, const RECT *rect, HWND parent, int controlId);
/* The same for a chart that QCsavetofile has written, visible at once; it needs a parent. */
int QCcreatefromfile(const char *fileName, HWND parent, const RECT *rect, int controlId);
int QCdestroy(int chart);
/* Gives every property its value in a new chart. */
int QCreset(int chart);
/* Takes the properties into effect: checks them, finds ranges and steps. */
int QCreinitialize(int chart);
/* Takes only fonts, colours and other settings of the style into effect. */
int QCreinitializecustoms(int chart);
/* Draws the picture anew. 0 x 0 is the size of the window, or the size that the last picture had. Like all output it
   fails where the data have no room or a scale has no range. Ex: PlayMetaFile puts the picture at the offsets. */
int QCresetimage(int chart, int width, int height);
int QCresetimageEx(int chart, int width, int height, int xOffset, int yOffset);
/* Draws points from `firstPoint`, 0 the first, over the picture in the window; what is there stays, as do the scales.
   Where every point counts, as in splines and surfaces, the whole picture is drawn. */
int QCpartialresetimage(int chart, int firstPoint, int pointCount);

/* Properties. The letters in a property's name tell which functions it has (see qcproperties.h). */

/* Whether charts of a type have a property. */
int QCValidateProperty(int objectType, unsigned id);
int QCnset(int chart, unsigned id, int value);
/* Returns the value; -1 for a wrong handle and 0 for a property that the type lacks can also be values. */
int QCnget(int chart, unsigned id);
/* Long texts are cut: titles at 255 characters, names of fonts at 48, those of axes at 64 or 100. */
int QCszset(int chart, unsigned id, const char *text);
/* Writes the text with a zero at its end: 256 bytes have room for any, 49 for names of fonts. Lists of labels have no
   limit, and come with a tab behind each label and without the zero. */
int QCszget(int chart, unsigned id, char *text);
/* Lists: `count` values, or so many texts with tabs between them; several tabs count as one, so an empty text takes a
   blank or QCvsetcell. Others: one value, `count` 1. */
int QCvset(int chart, unsigned id, const void *source, int count);
/* Returns 0, without a destination the number of bytes that it needs, and -1 when it failed. */
int QCvget(int chart, unsigned id, void *destination);
/* One value of a list, from 0 on; lists grow as needed, data up to subsets x points. Index -1 sets the length, given as
   a value of the list's own kind. Texts are cut here, names at 64 bytes and cells of tables at 1023: 1024 have room
   for any. QCvset and QCvget keep them whole. */
int QCvsetcell(int chart, unsigned id, int index, const void *value);
int QCvgetcell(int chart, unsigned id, int index, void *value);
/* The cell of a subset and a point, whichever way the cells are ordered. In tables: row and column. */
int QCvsetcellEx(int chart, unsigned id, int subset, int point, const void *value);
int QCvgetcellEx(int chart, unsigned id, int subset, int point, void *value);
/* A run of values; without a source all become `fill`. The chart is not marked as changed: call QCreinitialize. */
int QCvsetEx(int chart, unsigned id, int start, int count, const void *source, const void *fill);
int QCvgetEx(int chart, unsigned id, int start, int count, void *destination);
/* A GlobalPropertiesRec. */
int QCsetglobal(int chart, const void *record);
int QCgetglobal(int chart, void *record);

/* State: everything that a chart holds, as a block of memory or a file. Blocks that functions hand out belong to the
   host, which ends them with GlobalFree.
   A few settings have no place there, and stay as they are in the chart that is loaded: forced powers of ten
   (QCP_nYEXPONENTSET and its relatives), QCP_nDATEYEARSTYLE, QCP_nPIXELLINEWIDTHS, QCP_nAPPENDDIRECTION of a Graph or
   PGraph, formats of the numbers of a PGraph, and the grid lines and QCP_szUNITPREFIXES of a 3-D chart. Loading ends
   the offers of notification 0xF8B (QCP_nCUSTOMYGRIDNUMBERS and its relatives). */

/* `size` must hold 0 before the call; the number of bytes comes back in it. */
int QCstore(int chart, HGLOBAL *block, unsigned *size);
/* For a block of the same type of chart. The next picture shows it; QCreinitialize shows it at once. */
int QCload(int chart, HGLOBAL *block);
/* Settings without data, labels and annotations. Counts, titles, methods and ranges are settings, too. For fonts and
   colours there are QCgetglobal and QCsetglobal, which hand on counts and titles as well: set those again. Of a Graph's
   automatic dates the first one belongs to the data: set QCP_dDATESTART after loading. */
int QCstorepartial(int chart, HGLOBAL *block, unsigned *size);
int QCloadpartial(int chart, HGLOBAL *block);
int QCsavetofile(int chart, const char *fileName);
/* Fails for the file of another type of chart. Before new data go in, the host also sets what decides how they are read
   and shown: QCP_nSUBSETBYPOINT, QCP_nDOUBLEXDATA, QCP_nDOUBLEYDATA, QCP_nPOINTSPERPAGE, QCP_nSCROLLSUBSETS, the range
   modes, QCP_nZOOMED and QCP_nDATETIMEMODE. A stranger's chart can show BMP files of this machine, unless the host sets
   QCP_nBITMAPGRADIENTSTYLES to 0 after loading. */
int QCloadfromfile(int chart, const char *fileName);
/* A form for other programs, which the library itself does not read. Returns the number of bytes in the block. */
int QCserializetofile(int chart, const char *fileName);
int QCserializetohglobal(int chart, HGLOBAL *block);

/* Output. A size is two integers, width and height: pixels for pictures, hundredths of a millimetre for metafiles,
   which are WMF. Every picture needs one. PNG and JPEG have sides of 32 to 15000 pixels, BMP of 32 to 2000, and no side
   is more than ten times as long as the other; for PNG and JPEG no message says so. Metafiles lack gradients and
   pictures behind the data: there they have a white ground and dark texts. The window keeps showing what it shows. On
   Wayland only the program that has the keyboard can copy to the clipboard. */

/* The picture in the window or of QCresetimage. It belongs to the chart and lasts until the next one is drawn. */
HMETAFILE QCgetmeta(int chart);
int QCcopymetatoclipboard(int chart, const int *size);
int QCcopymetatofile(int chart, const int *size, const char *fileName);
int QCcopybitmaptoclipboard(int chart, const int *size);
int QCcopybitmaptofile(int chart, const int *size, const char *fileName);
int QCcopyjpegtoclipboard(int chart, const int *size); /* as a bitmap */
int QCcopyjpegtofile(int chart, const int *size, const char *fileName);
/* Returns the number of bytes in the block, 0 on failure. */
int QCcopyjpegtohglobal(int chart, const int *size, HGLOBAL *block);
int QCcopypngtoclipboard(int chart, const int *size); /* sides end at 4000 */
int QCcopypngtofile(int chart, const int *size, const char *fileName);
int QCcopypngtohglobal(int chart, const int *size, HGLOBAL *block);
int QCcopyoletoclipboard(int chart, const int *size);
/* Prints in the middle of a page of its own. The size is in hundredths of a millimetre, 0 x 0 is the whole page.
   Without a printer the default one is taken, if there is one, upright with orientation 2, else lying; 0 leaves that to
   the printer. One from CreateDCA lies as its DEVMODEA says. */
int QCprintgraph(int chart, HDC printer, int width, int height, int orientation);

/* Parts of a chart, drawn into a context of the host: a table, only of a chart with a window, the data cursor
   (callType 0), the background. */
int QCdrawtable(int chart, int table, HDC dc);
int QCdrawcursor(int chart, HDC dc, int callType);
int QCbitmapandgradients(int chart, HDC reference, HDC target, const RECT *rect);
int QCallocateindmemory(int chart); /* makes QCP_nMEMDC */

/* Dialogs and menu, as the user opens them. They need a display, and ask before they replace a file.
   QClaunchcustomize, -color- and -fontdialog return -1 when they failed. */
int QClaunchcustomize(int chart);
int QClaunchcustomizeEx(int chart, int page); /* 2930-2937, as QCP_nPAGE2930 ... */
int QClaunchcolordialog(int chart);
int QClaunchfontdialog(int chart);
int QClaunchexport(int chart);
int QClaunchprintdialog(int chart, int flag, const int *size);
int QClaunchmaximize(int chart);
/* Asks the user what to write; a program without one reads the values with QCvget. Written in the encoding of the
   chart's texts. Returns 0 while the dialog is open, unless QCP_nMODALDIALOGS is on. */
int QClaunchtextexport(int chart, int toFile, const char *fileName);
int QClaunchpopupmenu(int chart, const POINT *point);

/* Places */

/* Finds what stands at a place in the window; the answer is QCP_structHOTSPOT. */
int QCgethotspot(int chart, int x, int y);
/* One of the hot spots of the picture, in pixels of the window. Lists: 0 names of subsets, 1 names of points, 2 data,
   annotations and cells of tables, 3 titles and numbers, 4 axes. Index -1 returns how many there are. */
int QCgethotspotdata(int chart, int list, int index, HotSpot *hotSpot);
/* From a place in the window to values, or with `toPixel` from values to a place. What is given is overwritten. An
   SGraph's dates are serial dates, a Graph counts points from 1. Fails outside the graph; 2-D types only. */
int QCconvpixeltograph(int chart, int *axis, int *x, int *y, double *xValue, double *yValue,
                       int rightAxis, int topAxis, int toPixel);

/* Helpers */

/* Serial dates are days with the time as fraction. Convention 1 counts from 30 December 1899, as spreadsheets do: 1
   January 2000 is 36526. Convention 2 counts from the year 1: the same day is 730120. QCP_nDATETIMEMODE names the
   convention of a chart's dates. DateTimeRec.year counts from 1900. A wrong month or convention changes nothing. */
void QCcreateserialdate(double *serial, const DateTimeRec *date, int convention);
void QCdecipherserialdate(const double *serial, DateTimeRec *date, int convention);
void QCDebugOutput(int code);
int QCgethelpcontext(HWND control);
int QCfilterdllmsg(MSG *message); /* nothing to do here: 0 */
int QCprocessdllidle(void);       /* the same */
/* Texts, bitmaps and cursors from a resource library instead of the built-in ones; without a name these come back.
   0 leaves the built-in ones: the file is missing or damaged. What the library lacks comes from the built-in ones.
   The library is a file of Qt's resource compiler, made by "rcc --binary -o german.rcc german.qrc". german.qrc is
     <RCC><qresource prefix="/qcgrpcs"><file>strings.txt</file><file>dialogs.txt</file></qresource></RCC>
   The two files have the form of those in src/resources: strings.txt a number, a blank and the text on each line (62057
   and 62058 are the names of months and days), dialogs.txt the controls of the dialogs. They are UTF-8, or in the code
   page of the character set, which `applyToCharts` also gives to all charts. */
int QCchangeresources(const char *fileName, int characterSet, int applyToCharts);

/* kept for old hosts: each returns 1 */
int QCgetgraph(int chart, int unused);
int QCsetgraph(int chart, int unused);
int QCgetsgraph(int chart, int unused);
int QCsetsgraph(int chart, int unused);
int QCgetpiechart(int chart, int unused);
int QCsetpiechart(int chart, int unused);

#ifdef __cplusplus
}
#endif
#ifdef __GNUC__
#pragma GCC visibility pop
#endif
#endif
