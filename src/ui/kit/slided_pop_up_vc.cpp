/*
 * Runs a pop-up whose pages are turned by button, key or swipe. Showing it makes the pages first,
 * then sets the pager, then the dots and the label, because each step reads what the one before
 * has set. Later turns come in through the pager's PageChanged, which handles sound, dots, label
 * and step report in one place.
 */
#include "ui/kit/slided_pop_up_vc.h"

#include "engine/ui/input/input.h"
#include "ui/sound/playback_controller.h"

namespace ui {

void SlidedPopUp::OnCreate() { _pager->PageChanged.Add<&SlidedPopUp::OnSlideChanged>(this); }

void SlidedPopUp::ShowLogic(Action onComplete) {
  MakePages();
  _pager->SetPage(Listed().CurrentPage);
  _dots->Initialize(_pager->PagesCount(), _pager->CurrentPage());
  ShowPlace(_pager->CurrentPage());
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

void SlidedPopUp::MakePages() {
  auto before = std::exchange(_activePages, {});
  for (const auto& [id, page] : Listed().Pages) {
    engine::Ref<engine::Node>& node = _activePages[id];
    // A new id finds an empty Ref here and is instantiated below. Erasing the entry either way
    // leaves in the old map just the pages to destroy.
    node = before[id];
    before.erase(id);
    if (node) {
      // Kept pages take the order of the new list: after {1, 2, 3}, opening {3, 1} leaves 3 before
      // 1.
      node->MoveLast();
    } else if (const engine::Template* made = page.Get()) {
      node = made->Instantiate(&_pager->Content());
      node->Add<ScrollSnapSlide>();
    }
  }
  for (const auto& [id, node] : before)
    if (node) node->Destroy();
}

void SlidedPopUp::OnSubscribe() {
  _manager->OnEscape = [this] { OnEscape(); };
  _activeButton->Clicked.Add(WhileSubscribed(), [this] { OnActiveButtonPressed(); });
  engine::Input::Get().KeyPressed.Add(
      WhileSubscribed(), [this](const engine::KeyPress& key) { _pager->OnArrow(key); });
}

void SlidedPopUp::OnEscape() {
  if (_pager->CurrentPage() == 0) OnFirstPageEscape();
  _pager->MoveToPreviousSlide();
}

void SlidedPopUp::OnActiveButtonPressed() {
  // A second tap right after a turn would otherwise skip a page or close the pop-up.
  if (_pager->HasJustTurned()) return;
  // Of three pages, place 1 still turns (2 < 3) and place 2 closes. The click of a turn comes from
  // OnSlideChanged.
  if (_pager->CurrentPage() + 1 < _pager->PagesCount()) return _pager->MoveToNextSlide();
  RequestButtonSound();
  ClosePopUp();
}

void SlidedPopUp::OnSlideChanged(int page) {
  // The dots still stand at the old page until ShowPlace moves them, so this has to be read first.
  // Going from place 0 to 1 reports step 2 from page 1.
  const int before = _dots->Index();
  RequestButtonSound();
  ShowPlace(page);
  SendOnBoardingStep(page + 1, before + 1);
}

void SlidedPopUp::ShowPlace(int page) {
  _dots->SetIndex(page);
  const bool isLast = page + 1 == _pager->PagesCount();
  _activeButton->Owner().GetInChildren<engine::Text>()->SetKey(isLast ? _okTextKey : _nextTextKey);
}

void SlidedPopUp::RequestButtonSound() { PlaybackController::Get().PlaySound(SoundType::Button); }

}  // namespace ui
