#pragma once
#include <memory>

#include "engine/scene/node.h"
#include "engine/ui/graphics/raw_image.h"

namespace engine {
class Renderer;
}

namespace ui {

// Shows a node in a picture that stands elsewhere, once or for some seconds. What is below its own
// node is seen only there:
//
//   <node><RawImageUtils rawImage="_picture" textureScaleFactor="2"/>
//     <node id="_targetCameraRoot" active="false"><Particles playsAtOnce="true"/></node>
//   </node>
//   <node id="_picture" fill="" active="false"><RawImage/></node>
class RawImageUtils : public engine::Component {
 public:
  RawImageUtils();
  ~RawImageUtils() override;

  // The picture stays as it is, for whoever switches the raw image on.
  virtual void RenderOneFrame();
  // From now on the picture is there, and looks as the node does in every frame.
  virtual void StartRender();
  virtual void StopRender();
  // Makes the node as large as the raw image. False when the picture would be too small to show it.
  virtual bool Initialize();
  // Only the last call counts. Game time may be slowed down or stopped.
  void RenderForSeconds(float seconds, bool isRealtime);

  void OnDisable() override;
  bool OnDrawBegin(engine::Painter&) override;

 protected:
  engine::OptionalRef<engine::RawImage> _rawImage;  // may be given later, and go before this does
  engine::Ref<engine::Node> _targetCameraRoot;      // the node that it shows
  float _textureScaleFactor = 1;                    // pixels of the picture in a canvas unit

 private:
  engine::Routine StopAfter(float seconds, bool isRealtime);
  void Render();

  int _width = 0, _height = 0;                  // of the picture
  std::unique_ptr<engine::Renderer> _renderer;  // there from start to stop

 public:
  using Described = engine::Fields<&RawImageUtils::_rawImage, &RawImageUtils::_targetCameraRoot,
                                   &RawImageUtils::_textureScaleFactor>;
};
inline const bool RawImageUtilsKnown = engine::Know<RawImageUtils>();

}  // namespace ui
