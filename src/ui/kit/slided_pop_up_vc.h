#pragma once
#include <map>

#include "engine/scene/template.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/controls/pagination.h"
#include "ui/controls/scroll_snap.h"
#include "ui/windows/windows.h"

namespace ui {

// Base of what such a pop-up is opened with: the pages to turn over. One whose id was there before
// is kept.
struct PagesSettings {
  struct TutorialPage {
    int Id;
    engine::TemplateRef Page;
  };
  std::vector<TutorialPage> Pages;
  int CurrentPage = 0;  // the place in that list that it opens with
};

// What SlidedPopUpVc does whatever it is opened with.
class SlidedPopUp : public AbstractWindowViewController {
 public:
  void OnCreate() override;

 protected:
  void ShowLogic(Action onComplete) override;
  void OnSubscribe() override;

  // The button on the last page.
  virtual void ClosePopUp() { _manager->Back(); }
  // Escape on the first one; on the others it turns back.
  virtual void OnFirstPageEscape() {}
  virtual void RequestButtonSound();
  // Another page is seen; they count from 1.
  virtual void SendOnBoardingStep(int /*stepNumber*/, int /*fromPage*/) {}

 private:
  virtual const PagesSettings& Listed() const = 0;
  void MakePages();
  void ShowPlace(int page);
  void OnEscape();
  void OnSlideChanged(int page);
  void OnActiveButtonPressed();

  engine::Ref<engine::Button> _activeButton;
  std::string _nextTextKey, _okTextKey;  // what it says before the last page, and there
  engine::Ref<ScrollSnap> _pager;
  engine::Ref<Pagination> _dots;
  std::map<int, engine::Ref<engine::Node>> _activePages;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &SlidedPopUp::_activeButton,
                                    &SlidedPopUp::_nextTextKey, &SlidedPopUp::_okTextKey,
                                    &SlidedPopUp::_pager, &SlidedPopUp::_dots>;
};

// Base of pop-ups that show one page after the other: the player swipes, or taps the one button.
//
//   class TutorialPopUp : public ui::SlidedPopUpVc<TutorialSettings> {
//     std::string ScreenId() const override { return "tutorial_popup"; }
//   };
//
//   <use template="kit/slided_pop_up"><TutorialPopUp/></use>
template <std::derived_from<PagesSettings> T>
class SlidedPopUpVc : public SlidedPopUp, public IOpen<T> {
 public:
  void Open(T value) override {
    _uiScreenSettings = std::move(value);
    OnOpen();
  }

 protected:
  virtual void OnOpen() {}
  const T& Settings() const { return _uiScreenSettings; }

 private:
  const PagesSettings& Listed() const override { return _uiScreenSettings; }
  T _uiScreenSettings;

 public:
  using Described = engine::Extends<SlidedPopUp>;
};

}  // namespace ui
