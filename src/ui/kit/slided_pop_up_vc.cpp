#include "ui/kit/slided_pop_up_vc.h"

#include <algorithm>

#include "ui/sound/playback_controller.h"

namespace ui {

void SlidedPopUp::OnCreate() { _slides->SlideChanged.Add<&SlidedPopUp::OnSlideChanged>(this); }

void SlidedPopUp::ShowLogic(Action onComplete) {
  MakePages();
  const int page = std::clamp(Listed().CurrentPage, 0, std::max(PagesCount() - 1, 0));
  _slides->ShowSlide(page);
  _dots->Initialize(PagesCount(), page);
  ShowPlace(page);
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

void SlidedPopUp::MakePages() {
  auto before = std::exchange(_activePages, {});
  for (const auto& [id, page] : Listed().Pages) {
    engine::Ref<engine::Node>& node = _activePages[id];
    node = before[id];
    before.erase(id);
    if (node) {
      node->MoveLast();
    } else if (const engine::Template* made = page.Get()) {
      node = made->Instantiate(&_slides->Owner());
      node->Add<ScrollSnapSlide>();
    }
  }
  for (const auto& [id, node] : before)
    if (node) node->Destroy();
}

void SlidedPopUp::OnSubscribe() {
  _manager->OnEscape = [this] { OnEscape(); };
  _activeButton->Clicked.Add(WhileSubscribed(), [this] { OnActiveButtonPressed(); });
}

void SlidedPopUp::OnEscape() {
  if (_slides->CurrentSlideIndex() == 0) OnFirstPageEscape();
  _slides->MoveToPreviousSlide();
}

void SlidedPopUp::OnActiveButtonPressed() {
  if (_slides->CurrentSlideIndex() + 1 < PagesCount()) return _slides->MoveToNextSlide();
  RequestButtonSound();
  ClosePopUp();
}

void SlidedPopUp::OnSlideChanged(int page, int before) {
  RequestButtonSound();
  ShowPlace(page);
  SendOnBoardingStep(page + 1, before + 1);
}

void SlidedPopUp::ShowPlace(int page) {
  _dots->SetIndex(page);
  const bool isLast = page + 1 == PagesCount();
  _activeButton->Owner().GetInChildren<engine::Text>()->SetKey(isLast ? _okTextKey : _nextTextKey);
}

void SlidedPopUp::RequestButtonSound() { PlaybackController::Get().PlaySound(SoundType::Button); }

}  // namespace ui
