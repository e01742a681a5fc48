/* The part of the platform that a host program on Linux needs: windows and messages, device
   contexts, metafile bits, regions and global memory, under the platform's own names.

   Other headers may declare HWND and HINSTANCE as something else, such as unixODBC's sql.h. Rename theirs:
     #define HWND OtherWindow
     #define HINSTANCE OtherInstance
     #include <sql.h>
     #undef HWND
     #undef HINSTANCE */
#ifndef QCPLATFORM_H
#define QCPLATFORM_H

#include <stddef.h>
#include <stdint.h>

#ifdef __GNUC__
#pragma GCC visibility push(default)
#endif
#ifdef __cplusplus
extern "C" {
#endif

typedef int32_t BOOL, LONG;
typedef uint32_t UINT, DWORD, COLORREF;
typedef uint16_t WORD, ATOM;
typedef uintptr_t WPARAM;
typedef intptr_t LPARAM, LRESULT;

/* Handles are 32-bit numbers of 65536 and above, reused when all others have been; 0 is none. */
typedef int32_t HWND, HDC, HBITMAP, HGDIOBJ, HRGN, HMENU, HCURSOR, HMETAFILE, HGLOBAL, HINSTANCE;

typedef struct { LONG x, y; } POINT;
typedef struct { LONG left, top, right, bottom; } RECT;
typedef struct { HWND hwnd; UINT message; WPARAM wParam; LPARAM lParam; DWORD time; POINT pt; } MSG;
typedef struct { DWORD dmFields; int16_t dmOrientation; } DEVMODEA;
typedef LRESULT (*WNDPROC)(HWND, UINT, WPARAM, LPARAM);
typedef struct { UINT style; WNDPROC lpfnWndProc; const char *lpszClassName; } WNDCLASSA;

/* Windows and messages belong to one thread, that of the Qt application: the host's, or the one that the library
   makes with the first window. PostMessageA, InvalidateRect, UpdateWindow and everything else can be called from any
   thread. A window without a parent needs a display; CreateWindowExA returns 0 when none can be used. */
ATOM RegisterClassA(const WNDCLASSA *windowClass);
HWND CreateWindowExA(DWORD exStyle, const char *className, const char *title, DWORD style,
                     int x, int y, int width, int height, HWND parent, int controlId);
BOOL DestroyWindow(HWND window);
BOOL IsWindow(HWND window);
HWND GetParent(HWND window);
BOOL ShowWindow(HWND window, int command);
BOOL MoveWindow(HWND window, int x, int y, int width, int height, BOOL repaint);
BOOL GetClientRect(HWND window, RECT *rect);
BOOL GetWindowRect(HWND window, RECT *rect);
BOOL UpdateWindow(HWND window);
BOOL InvalidateRect(HWND window, const RECT *rect, BOOL erase);
HWND SetFocus(HWND window);
HWND GetFocus(void);
int GetScrollPos(HWND window, int bar);
BOOL GetScrollRange(HWND window, int bar, int *minimum, int *maximum);
LRESULT SendMessageA(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
BOOL PostMessageA(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
LRESULT DefWindowProcA(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
BOOL GetMessageA(MSG *message, HWND window, UINT first, UINT last);
BOOL PeekMessageA(MSG *message, HWND window, UINT first, UINT last, UINT remove);
LRESULT DispatchMessageA(const MSG *message);
void PostQuitMessage(int exitCode);

/* device contexts and bitmaps; what is drawn on a window comes to the screen with ReleaseDC */
HDC GetDC(HWND window);
int ReleaseDC(HWND window, HDC dc);
HDC CreateCompatibleDC(HDC dc);
BOOL DeleteDC(HDC dc);
/* A printer for QCprintgraph. The device "PDF" writes the file that `output` names: each chart that is printed follows
   the one before until the context is deleted. The driver is not used; the mode may be null. */
HDC CreateDCA(const char *driver, const char *device, const char *output, const DEVMODEA *mode);
HBITMAP CreateCompatibleBitmap(HDC dc, int width, int height);
HGDIOBJ SelectObject(HDC dc, HGDIOBJ object);
BOOL DeleteObject(HGDIOBJ object);
COLORREF GetPixel(HDC dc, int x, int y);
COLORREF SetPixel(HDC dc, int x, int y, COLORREF color);

/* metafiles, regions, global memory. PlayMetaFile draws QCgetmeta's picture on bitmaps and windows, no printers. */
UINT GetMetaFileBitsEx(HMETAFILE metafile, UINT size, void *data);
BOOL PlayMetaFile(HDC dc, HMETAFILE metafile);
BOOL PtInRegion(HRGN region, int x, int y);
HGLOBAL GlobalAlloc(UINT flags, size_t size);
void *GlobalLock(HGLOBAL block);
BOOL GlobalUnlock(HGLOBAL block);
size_t GlobalSize(HGLOBAL block);
HGLOBAL GlobalFree(HGLOBAL block);

/* Sends the debugger output to a function; null restores standard error. */
void SetDebugOutput(void (*sink)(const char *text));

#ifdef __cplusplus
}

class QWidget;
/* Lets a Qt program use a widget of its own as a chart's parent; the messages that the chart sends
   its parent reach the procedure. */
HWND AttachWidget(QWidget *widget, WNDPROC procedure);
#endif
#ifdef __GNUC__
#pragma GCC visibility pop
#endif
#endif
