/* Numbers that travel with windows and messages, under the platform's own names. A host that has its own
   definitions of them does not need this header. */
#ifndef QCCODES_H
#define QCCODES_H

#include "qcplatform.h"

/* messages */
enum {
    WM_CREATE = 0x0001,
    WM_DESTROY = 0x0002,
    WM_SIZE = 0x0005, /* lParam: width, height << 16 */
    WM_SETFOCUS = 0x0007,
    WM_KILLFOCUS = 0x0008,
    WM_SETREDRAW = 0x000B,
    WM_PAINT = 0x000F,
    WM_CLOSE = 0x0010,
    WM_QUIT = 0x0012,
    WM_GETMINMAXINFO = 0x0024,
    WM_WINDOWPOSCHANGING = 0x0046,
    WM_GETDLGCODE = 0x0087,
    WM_KEYDOWN = 0x0100, /* wParam: virtual key */
    WM_KEYUP = 0x0101,
    WM_CHAR = 0x0102,
    WM_COMMAND = 0x0111, /* wParam: control or command id, notification code << 16; lParam: sender */
    WM_TIMER = 0x0113,
    WM_HSCROLL = 0x0114, /* wParam: scroll code, position << 16 */
    WM_VSCROLL = 0x0115,
    WM_MOUSEMOVE = 0x0200, /* wParam: MK_ flags; lParam: x, y << 16 in client pixels */
    WM_LBUTTONDOWN = 0x0201,
    WM_LBUTTONUP = 0x0202,
    WM_LBUTTONDBLCLK = 0x0203,
    WM_RBUTTONDOWN = 0x0204,
    WM_RBUTTONUP = 0x0205,
    WM_RBUTTONDBLCLK = 0x0206,
    WM_MBUTTONDOWN = 0x0207,
    WM_MBUTTONUP = 0x0208,
    WM_MBUTTONDBLCLK = 0x0209,
    WM_MOUSEWHEEL = 0x020A, /* high word of wParam: the turn, signed */
    WM_CAPTURECHANGED = 0x0215, /* the window has lost the mouse while a button was held */
    WM_MOUSELEAVE = 0x02A3,     /* the mouse is no longer over the window */
    WM_USER = 0x0400
};

/* Behind lParam of WM_GETMINMAXINFO: how far the user can drag the borders of the window. */
typedef struct { POINT ptReserved, ptMaxSize, ptMaxPosition, ptMinTrackSize, ptMaxTrackSize; } MINMAXINFO;

/* Behind lParam of WM_WINDOWPOSCHANGING: the place that the window is about to take. The handler may change it. */
typedef struct { HWND hwnd, hwndInsertAfter; int x, y, cx, cy; UINT flags; } WINDOWPOS;
enum { SWP_NOSIZE = 1, SWP_NOMOVE = 2 };

/* class and window styles */
enum { CS_DBLCLKS = 8 }; /* without it a double click arrives as two presses */
#define WS_OVERLAPPEDWINDOW 0x00CF0000u
#define WS_POPUP 0x80000000u
#define WS_CHILD 0x40000000u
#define WS_VISIBLE 0x10000000u
#define WS_DISABLED 0x08000000u
#define WS_BORDER 0x00800000u
#define WS_VSCROLL 0x00200000u
#define WS_HSCROLL 0x00100000u

/* ShowWindow, PeekMessageA */
enum { SW_HIDE = 0, SW_SHOWNORMAL = 1, SW_MAXIMIZE = 3, SW_SHOW = 5, PM_NOREMOVE = 0, PM_REMOVE = 1 };

/* scroll bars and their codes */
enum { SB_HORZ = 0, SB_VERT = 1 };
enum {
    SB_LINEUP = 0,
    SB_LINEDOWN = 1,
    SB_PAGEUP = 2,
    SB_PAGEDOWN = 3,
    SB_THUMBPOSITION = 4,
    SB_THUMBTRACK = 5,
    SB_TOP = 6,
    SB_BOTTOM = 7,
    SB_ENDSCROLL = 8
};

/* keys held during a mouse message */
enum { MK_LBUTTON = 1, MK_RBUTTON = 2, MK_SHIFT = 4, MK_CONTROL = 8, MK_MBUTTON = 16 };

/* virtual keys; letters and digits are their capital characters */
enum {
    VK_BACK = 0x08,
    VK_TAB = 0x09,
    VK_RETURN = 0x0D,
    VK_SHIFT = 0x10,
    VK_CONTROL = 0x11,
    VK_MENU = 0x12,
    VK_ESCAPE = 0x1B,
    VK_SPACE = 0x20,
    VK_PRIOR = 0x21,
    VK_NEXT = 0x22,
    VK_END = 0x23,
    VK_HOME = 0x24,
    VK_LEFT = 0x25,
    VK_UP = 0x26,
    VK_RIGHT = 0x27,
    VK_DOWN = 0x28,
    VK_INSERT = 0x2D,
    VK_DELETE = 0x2E,
    VK_F1 = 0x70, /* to 0x87: F24 */
    VK_OEM_PLUS = 0xBB,
    VK_OEM_MINUS = 0xBD
};

/* bits of the answer to WM_GETDLGCODE */
enum { DLGC_WANTARROWS = 1, DLGC_WANTTAB = 2, DLGC_WANTALLKEYS = 4, DLGC_WANTMESSAGE = 4, DLGC_WANTCHARS = 0x80 };

/* CreateDCA: a DEVMODEA says which of its fields count */
enum { DM_ORIENTATION = 1, DMORIENT_PORTRAIT = 1, DMORIENT_LANDSCAPE = 2 };

/* GlobalAlloc */
enum { GMEM_FIXED = 0, GMEM_MOVEABLE = 2, GMEM_ZEROINIT = 0x40 };

#endif
