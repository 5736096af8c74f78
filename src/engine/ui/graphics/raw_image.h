#pragma once
#include <memory>

#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

struct AtlasPage;
struct Bitmap;

// Shows pixels that may be others in every frame, over the rectangle of its node. Nothing where it
// has none.
class RawImage : public Graphic {
 public:
  void SetPixels(Bitmap pixels);
  void OnDraw(Painter& painter) override;

 private:
  std::shared_ptr<AtlasPage> _page;
};
inline const bool RawImageKnown = Know<RawImage>();

}  // namespace engine
