#pragma once
#include "menus/contract/tutorial_provider.h"
#include "menus/help/tutorial_content.h"
#include "puzzle/progress/game_constants.h"
#include "ui/windows/windows.h"

namespace menus {

// Shows the rules on a few pages. The pages are made anew each time it opens, and when a tablet is
// turned.
class TutorialWindow : public ui::AbstractWindowViewController,
                       public ui::IOpen<TutorialWindowSettings> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::TutorialWindow; }
  void Open(TutorialWindowSettings settings) override;
  static TutorialWindowSettings Example() {
    return {.RefererWindowId = puzzle::WindowsId::OptionsWindow};
  }

  // How it comes over the window that a player has opened it from, and how it goes back there.
  static ui::WindowTransition Transition(bool isAnimated, bool isForward);
  // How it goes when all that was opened on the way to it goes too.
  static ui::WindowTransition LastTransition(bool isAnimated);

 private:
  virtual bool IsAnimated() const = 0;
  void OnSubscribe() override;
  void OnUnsubscribe() override;
  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;

  bool IsOpenedByPlayer() const;
  void MakeContent();
  void ConnectContent();
  void OnDoneButtonClick();
  void OnBackButtonClick();
  void OnCancelButtonClick();
  void Closed();

  engine::TemplateRef upright, lying;  // the pages, for how the screen is held
  engine::Ref<engine::Node> _contentHolder;
  engine::Ref<TutorialContent> _content;
  TutorialWindowSettings _settings;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &TutorialWindow::upright,
                                    &TutorialWindow::lying, &TutorialWindow::_contentHolder>;
};

// Pages that stand still.
class TutorialWindowController : public TutorialWindow {
  bool IsAnimated() const override { return false; }

 public:
  using Described = engine::Extends<TutorialWindow>;
};
inline const bool TutorialWindowControllerKnown = engine::Know<TutorialWindowController>();

// Pages on which the rules are played.
class TutorialWindowControllerNew : public TutorialWindow {
  bool IsAnimated() const override { return true; }

 public:
  using Described = engine::Extends<TutorialWindow>;
};
inline const bool TutorialWindowControllerNewKnown = engine::Know<TutorialWindowControllerNew>();

}  // namespace menus
