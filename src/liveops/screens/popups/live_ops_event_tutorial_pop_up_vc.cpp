/*
 * Leads a player through the tutorial pages of a live event and from the last page on to the
 * event's screen. Open stores the settings and the tutorial's state, ShowLogic places the pager by
 * them, and from then on page changes drive the dots, the button's label and the reported steps
 * through ShowPage. Open has to come before ShowLogic, which reads the settings it stores.
 */
#include "liveops/screens/popups/live_ops_event_tutorial_pop_up_vc.h"

#include "core/container/project_context.h"
#include "engine/ui/input/input.h"
#include "liveops/events/live_ops_constants.h"
#include "liveops/events/live_ops_controller.h"

namespace liveops {

using core::Service;
using Step = LiveOpsConstants::OnBoarding;

void LiveOpsEventTutorialPopUpVc::OnInit() {
  _pager->PageChanged.Add(this, [this](int page) {
    Service<LiveOpsController>().SoundManager().RequestSound(AudioPlacement::ButtonClick);
    ShowPage(page);
  });
}

void LiveOpsEventTutorialPopUpVc::Open(EventScreenSettings settings) {
  auto& events = Service<LiveOpsController>();
  LiveOpsEvent& event = *events.CurrentEvent();
  _settings = settings;
  // Read before CompleteTutorial is called: Report is silent once this is true, so the other order
  // could silence a first visit too.
  _isTutorialCompleted = events.IsTutorialCompleted(event.EventType());
  events.CompleteTutorial(event.EventType());
  if (settings.IsOnBoarding) event.SetCustomValue(LiveOpsEventProgress::Tutorial);
  Report(Step::Tutorial);
}

void LiveOpsEventTutorialPopUpVc::ShowLogic(ui::Action onComplete) {
  const int pages = _pager->PagesCount();
  // The upper bound is held at 0 so that the clamp stays valid without pages. With 3 pages a
  // target of 7 becomes index 2.
  _pager->SetPage(std::clamp(_settings.TargetTutorialPage, 0, std::max(pages - 1, 0)));
  _dots->Initialize(pages, _pager->CurrentPage());
  ShowPage(_pager->CurrentPage());
  LiveOpsEventTutorialPopUpBase::ShowLogic(std::move(onComplete));
}

void LiveOpsEventTutorialPopUpVc::ShowPage(int page) {
  _dots->SetIndex(page);
  _label->SetKey(IsLast(page) ? "liveops_postcard_tutorial_okbutton"
                              : "liveops_postcard_tutorial_nextbutton");
  // Steps count from 1, so page index 0 is reported with the suffix 1.
  Report(Step::TutorialPrefix + std::to_string(page + 1));
}

// Only of players for whom it is new, and each page once.
void LiveOpsEventTutorialPopUpVc::Report(const std::string& step) const {
  LiveOpsEvent* event = Service<LiveOpsController>().CurrentEvent();
  if (event && !_isTutorialCompleted) event->AddOnBoardingStep(step);
}

void LiveOpsEventTutorialPopUpVc::OnSubscribe() {
  _manager->OnEscape = [this] { _pager->MoveToPreviousSlide(); };
  _activeButton->Clicked.Add(WhileSubscribed(), [this] { OnActiveButtonPressed(); });
  engine::Input::Get().KeyPressed.Add(
      WhileSubscribed(), [this](const engine::KeyPress& key) { _pager->OnArrow(key); });
}

void LiveOpsEventTutorialPopUpVc::OnActiveButtonPressed() {
  if (_pager->HasJustTurned()) return;
  if (!IsLast(_pager->CurrentPage())) return _pager->MoveToNextSlide();
  // No page turns here, so the click that PageChanged brings elsewhere is requested by hand.
  Service<LiveOpsController>().SoundManager().RequestSound(AudioPlacement::ButtonClick);
  _manager->Open<LiveOpsEventScreenBase>(
      {.OpenPlacement = LiveOpsScreenPlacement::Tutorial, .CurrentPage = _settings.CurrentPage});
}

}  // namespace liveops
