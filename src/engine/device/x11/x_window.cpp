// A module of its own, because X's headers take words such as None and Above from all who come
// after.
#include "engine/device/x11/x_window.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xutil.h>

#include <numeric>

namespace engine {

// The connection and the window are SDL's and only borrowed; the graphics context is the one thing
// made here. The attributes are those from the moment of creation.
struct XWindow::Handles {
  Display* Server;
  Window Id;
  XWindowAttributes Attributes;
  GC Context;
};

XWindow::XWindow(std::unique_ptr<Handles> handles) : _handles(std::move(handles)) {}
// Needs the connection, so this has to go before SDL closes it.
XWindow::~XWindow() { XFreeGC(_handles->Server, _handles->Context); }

std::unique_ptr<XWindow> XWindow::Of(SDL_Window* window) {
  SDL_SysWMinfo info;
  // SDL reads the version to know which layout the caller was built with, so it has to be filled
  // in before the call.
  SDL_VERSION(&info.version);
  if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return nullptr;
  Display* const server = info.info.x11.display;
  const Window id = info.info.x11.window;
  XWindowAttributes attributes;
  if (!XGetWindowAttributes(server, id, &attributes)) return nullptr;
  return std::unique_ptr<XWindow>(new XWindow(
      std::make_unique<Handles>(server, id, attributes, XCreateGC(server, id, 0, nullptr))));
}

void XWindow::MoveUnmanaged(const SDL_Rect& place) const {
  XWindowAttributes screen;
  XGetWindowAttributes(_handles->Server, _handles->Attributes.root, &screen);
  // Only one client at a time may ask for this on the root window, and a window manager does.
  // `all_event_masks` joins the wishes of all clients, so it shows here.
  if (screen.all_event_masks & SubstructureRedirectMask) return;  // it is managed
  XMoveResizeWindow(_handles->Server, _handles->Id, place.x, place.y, unsigned(place.w),
                    unsigned(place.h));
}

bool XWindow::Show(const SDL_Surface& surface, std::span<const SDL_Rect> areas) {
  // More than fits between the two programs would have to be waited for all the same.
  constexpr int Most = 32 << 10;  // pixels
  // Areas that overlap count twice. 256 by 128 is just allowed.
  const int pixels =
      std::accumulate(areas.begin(), areas.end(), 0,
                      [](int sum, const SDL_Rect& area) { return sum + area.w * area.h; });
  if (pixels > Most) return false;

  const auto& [server, id, attributes, context] = *_handles;
  // Wraps the surface's pixels without copying them; `pitch` tells how far apart the rows are.
  XImage* const image = XCreateImage(server, attributes.visual, unsigned(attributes.depth), ZPixmap,
                                     0, static_cast<char*>(surface.pixels), unsigned(surface.w),
                                     unsigned(surface.h), 32, surface.pitch);
  if (!image) return false;
  image->byte_order = SDL_BYTEORDER == SDL_BIG_ENDIAN ? MSBFirst : LSBFirst;
  // Pixels of another size would be read at the wrong places, so nothing is sent then and the
  // caller gets false.
  const bool isAlike = image->bits_per_pixel == surface.format->BytesPerPixel * 8;
  if (isAlike) {
    for (const SDL_Rect& area : areas)
      XPutImage(server, id, context, image, area.x, area.y, area.x, area.y, unsigned(area.w),
                unsigned(area.h));
    // Requests are only queued until now; this sends them without waiting for the server to carry
    // them out.
    XFlush(server);
  }
  // XDestroyImage would free the pixels along with the image.
  image->data = nullptr;  // the surface's own
  XDestroyImage(image);
  return isAlike;
}

}  // namespace engine
