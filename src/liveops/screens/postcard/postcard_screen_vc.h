#pragma once
#include "liveops/screens/live_ops_event_screen_generic.h"
#include "liveops/screens/postcard/postcard_marks.h"
#include "ui/controls/pager.h"

namespace liveops {

// The screen of an event with postcards: a page for each. The player chooses a patch and plays it.
// A postcard that has become whole is shown first, then comes what it brings, then the next one.
class PostcardScreenVc : public LiveOpsEventScreenGeneric {
 private:
  void ShowStages() override;
  void OnSubscribe() override;
  void OnUnsubscribe() override;
  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;
  void OnInfoButtonPressed() override;
  void OnPreviewClick() override { OnPlayButtonClick(); }

  void CreatePostcards(const std::vector<std::string>& solvedNow);
  PostcardStageView* WholeNow() const;  // its reward is yet to be shown; null when there is none
  // Takes off the patches that are solved now, and then tells of what that has brought.
  engine::Routine ShowSolved(PostcardStageView* whole);

  int PostcardsCount() const { return static_cast<int>(_stageViews.size()); }
  void MoveTo(int page, bool isAnimated);  // behind the last one comes the first
  void ShowPage(int page, bool isAnimated);
  void ShowMarks();
  void ShowCard();
  void PreparePreview();

  void OnPlayButtonClick();
  void OnKey(const engine::KeyPress& key);

  engine::Ref<ui::Pager> _pages;
  engine::TemplateRef stageViewTemplate;
  std::vector<engine::Paint> seams;  // on the pictures, one after the other
  engine::Ref<engine::Button> _playButton, _nextButton, _backToActivePostcardFromFutureButton;
  std::vector<engine::Ref<PostcardMarks>> _paginator;

  std::vector<engine::Ref<PostcardStageView>> _stageViews;
  int _activeCardIndex = 0;  // the postcard to play
  engine::RoutineHandle _solving;

 public:
  using Described = engine::Extends<
      LiveOpsEventScreenGeneric, &PostcardScreenVc::_pages, &PostcardScreenVc::stageViewTemplate,
      &PostcardScreenVc::seams, &PostcardScreenVc::_playButton, &PostcardScreenVc::_nextButton,
      &PostcardScreenVc::_backToActivePostcardFromFutureButton, &PostcardScreenVc::_paginator>;
};
inline const bool PostcardScreenVcKnown = engine::Know<PostcardScreenVc>();

}  // namespace liveops
