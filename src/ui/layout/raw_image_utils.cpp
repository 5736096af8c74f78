/*
 * Draws a node tree into pixels and hands them to a raw image elsewhere. StartRender checks the
 * sizes, shows both nodes and draws at once; OnDrawBegin then draws anew until StopRender. The
 * renderer exists just in between, and so also tells whether rendering is on.
 */
#include "ui/layout/raw_image_utils.h"

#include "engine/draw/canvas/bitmap.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"

namespace ui {

// Both are defined here because the header only declares engine::Renderer, and the unique_ptr
// needs the whole type to delete it.
RawImageUtils::RawImageUtils() = default;
RawImageUtils::~RawImageUtils() = default;

bool RawImageUtils::Initialize() {
  constexpr int TooSmall = 3;
  if (!_rawImage || _textureScaleFactor <= 0) return false;
  const engine::Vec2 size = _rawImage->Owner().Size();
  // Fractions are cut off: a width of 3.9 at a factor of 1 becomes 3 and is refused.
  _width = static_cast<int>(size.X * _textureScaleFactor);
  _height = static_cast<int>(size.Y * _textureScaleFactor);
  if (_width <= TooSmall || _height <= TooSmall) return false;
  _targetCameraRoot->SetSize(size);
  return true;
}

void RawImageUtils::StartRender() {
  if (!Initialize()) return;
  _rawImage->Owner().SetActive(true);
  _targetCameraRoot->SetActive(true);
  if (!_renderer) _renderer = std::make_unique<engine::Renderer>();
  // The node has just been shown and resized, so it is laid out before the first picture is taken.
  engine::World::Get().LayOutNow();
  Render();
}

void RawImageUtils::StopRender() {
  if (_rawImage) _rawImage->Owner().SetActive(false);
  if (_targetCameraRoot) _targetCameraRoot->SetActive(false);
  _renderer.reset();
}

void RawImageUtils::OnDisable() {
  if (_renderer) StopRender();  // whoever waits for the end does so no more
}

void RawImageUtils::RenderOneFrame() {
  StartRender();
  StopRender();
}

void RawImageUtils::RenderForSeconds(float seconds, bool isRealtime) {
  StartRender();
  // An earlier wait would otherwise end this rendering too soon.
  StopAllRoutines();
  Start(StopAfter(seconds, isRealtime));
}

engine::Routine RawImageUtils::StopAfter(float seconds, bool isRealtime) {
  co_await (isRealtime ? engine::RealSeconds(seconds) : engine::Seconds(seconds));
  StopRender();
}

bool RawImageUtils::OnDrawBegin(engine::Painter&) {
  // The raw image may have gone since the start.
  if (_renderer && _rawImage) Render();
  return false;
}

void RawImageUtils::Render() {
  _rawImage->SetPixels(_renderer->DrawPixels(*_targetCameraRoot, _width, _height));
}

}  // namespace ui
