#pragma once
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/input/input.h"
#include "puzzle/progress/game_constants.h"
#include "ui/windows/windows.h"

namespace menus {

// A row of stitches, of which a part is sewn.
class SewnStitches : public engine::Graphic {
 public:
  void SetShare(float share);
  void OnDraw(engine::Painter& painter) override;

 private:
  int count = 20;
  float width = 3.5f;
  float gap = 4.5f;  // with the round ends
  engine::Paint next = engine::Paint::Named("hero");
  engine::Paint open = engine::Paint::Named("line");
  float _share = 0;

 public:
  using Described = engine::Extends<Graphic, &SewnStitches::count, &SewnStitches::width,
                                    &SewnStitches::gap, &SewnStitches::next, &SewnStitches::open>;
};
inline const bool SewnStitchesKnown = engine::Know<SewnStitches>();

// Shows how far something is that the player can only wait for. Whoever opens it closes it.
class ProgressWindow : public ui::AbstractWindowViewController {
 public:
  void OnInit() override { ShowShare(0); }
  // Whoever types meanwhile does not play on beneath it.
  void OnSubscribe() override {
    _manager->OnEscape = [] {};
    engine::Input::Get().IsEnabled = false;
  }
  void OnUnsubscribe() override { engine::Input::Get().IsEnabled = true; }

 protected:
  void ShowShare(float value);  // 0 to 1

 private:
  engine::Ref<engine::Text> _percent;
  engine::Ref<engine::Image> _thread;
  engine::Ref<SewnStitches> _stitches;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &ProgressWindow::_percent,
                                    &ProgressWindow::_thread, &ProgressWindow::_stitches>;
};

// The player's data goes to support.
class UploadFileWindowController : public ProgressWindow {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::UploadFileWindow; }
  void UpdateValue(float value) { ShowShare(value); }

  using Described = engine::Extends<ProgressWindow>;
};
inline const bool UploadFileWindowControllerKnown = engine::Know<UploadFileWindowController>();

// Games of an earlier edition are brought over. They come in large steps, between which it glides.
class DataTransferWindowController : public ProgressWindow {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::DataTransfer; }
  void UpdateValue(float value) { _targetValue = std::clamp(value, 0.0f, 1.0f); }

  void OnUpdate() override;
  double SecondsUntilDue() const override { return IsThere() ? engine::Never : 0; }

 private:
  bool IsThere() const { return std::abs(_targetValue - _value) < 0.001f; }

  float _targetValue = 0, _value = 0;

 public:
  using Described = engine::Extends<ProgressWindow>;
};
inline const bool DataTransferWindowControllerKnown = engine::Know<DataTransferWindowController>();

}  // namespace menus
