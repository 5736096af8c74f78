/*
 * Keeps a bitmap in an atlas page of its own, replaces it only when the pixels differ, and hands
 * the page to the painter.
 */
#include "engine/ui/graphics/raw_image.h"

#include "engine/draw/canvas/atlas.h"
#include "engine/draw/painter.h"

namespace engine {

void RawImage::SetPixels(Bitmap pixels) {
  if (!_page) _page = std::make_shared<AtlasPage>();
  if (_page->Image.Width == pixels.Width && _page->Image.Pixels == pixels.Pixels) return;
  _page->Image = std::move(pixels);
  // Set after the move, since Whole() must speak of the new image.
  _page->Changed = {_page->Image.Whole()};
  ++_page->Version;
  Redraw();
}

void RawImage::OnDraw(Painter& painter) {
  if (_page) painter.Pixels(_page, Owner().LocalRect(), CurrentColor());
}

}  // namespace engine
