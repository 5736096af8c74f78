/*
 * Runs the postcard screen: it builds a page for each stage, picks the page to begin with and
 * plays what was solved since. ShowStages does this in order, as the marks and the page need the
 * postcards and the preview needs the page. _activeCardIndex follows the stage of the event and,
 * together with the page in sight, decides which button is seen. Input is heard while the screen
 * is subscribed, and the routine that shows a whole postcard takes that away for a while.
 */
#include "liveops/screens/postcard/postcard_screen_vc.h"

#include <algorithm>

#include "engine/ui/input/input.h"
#include "liveops/events/live_ops_stage_based_event.h"

namespace liveops {

using engine::Tween;

// The postcards as they are -----------------------------------------------------------------------

void PostcardScreenVc::ShowStages() {
  // The routine holds a pointer to a postcard, and CreatePostcards destroys them all, so it must
  // stop first.
  _solving.Stop();
  const std::vector<std::string> solvedNow = Event().Implementation().TakeSolved();
  CreatePostcards(solvedNow);
  _activeCardIndex = Event().Progress().EventStage;
  ShowCard();
  ShowMarks();

  PostcardStageView* whole = WholeNow();
  const int page = Settings().CurrentPage;
  // A postcard just become whole goes before the page asked for, and that before the one to play.
  // When everything is solved the stage can equal the count: with 2 postcards, stage 2 is cut to
  // page 1, where MoveTo alone would wrap it to 0.
  MoveTo(whole        ? whole->Stage
         : page != -1 ? page
                      : std::min(_activeCardIndex, PostcardsCount() - 1),
         false);
  if (!solvedNow.empty() || IsRewardPending()) _solving = Start(ShowSolved(whole));
  if (!IsRewardPending()) OpenTutorialIfNew();
  PreparePreview();
}

void PostcardScreenVc::CreatePostcards(const std::vector<std::string>& solvedNow) {
  const auto choose = [this](PostcardLevelView& view) {
    // A patch can still be clicked while the screen is not subscribed; the choice must not change
    // then.
    if (!IsSubscribed()) return;
    OnLevelClick(view);
    ShowMarks();
  };
  _pages->Content().DestroyChildren();
  _stageViews.clear();
  for (int stage = 0; stage < Event().Implementation().StagesCount(); ++stage) {
    auto& view = stageViewTemplate.Make<PostcardStageView>(&_pages->Content());
    _stageViews.emplace_back(&view);
    // With fewer paints than postcards the rest keep the seam of the template.
    if (stage < std::ssize(seams)) view.SetSeam(seams[std::size_t(stage)]);
    auto* first = view.Initialize(Event(), stage, SelectedLevelView(), solvedNow, choose);
    // The first patch that can be played becomes the choice. The stages after it are then told
    // that a level is chosen, and stay locked.
    if (first && !SelectedLevelView()) SetSelectedLevelView(first);
  }
}

// A reward may also come in the middle of a postcard. Then some of it is solved, and the one before
// was shown long ago.
PostcardStageView* PostcardScreenVc::WholeNow() const {
  const int stage = Event().Progress().EventStage;
  if (!IsRewardPending() || stage < 1 || stage > PostcardsCount()) return nullptr;
  // With {4, 9} and level 4 just solved the stage is 1 and its postcard has nothing solved, so
  // postcard 0 is the answer. At stage 2 there is no next postcard to ask, hence the check of the
  // count first.
  if (stage < PostcardsCount() && _stageViews[std::size_t(stage)]->SolvedLevels() > 0)
    return nullptr;
  return _stageViews[std::size_t(stage) - 1].Get();
}

void PostcardScreenVc::ShowMarks() {
  const LiveOpsLevelViewBase* chosen = SelectedLevelView();
  for (const auto& marks : _paginator)
    marks->Show(_stageViews, chosen ? chosen->Level.LevelNum : 0);
}

void PostcardScreenVc::ShowCard() {
  const bool isWide = ShowFittingCard();
  for (const auto& postcard : _stageViews) postcard->ShowCaption(!isWide);
}

void PostcardScreenVc::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  ShowCard();
  LiveOpsEventScreenGeneric::OnOrientationChanged(orientation);
}

// Pages -------------------------------------------------------------------------------------------

void PostcardScreenVc::MoveTo(int page, bool isAnimated) {
  const int count = PostcardsCount();
  if (count == 0) return;
  // The remainder of a negative number is negative in C++, so the count is added: of 3 pages, -1
  // becomes 2 and 3 becomes 0.
  page = (page % count + count) % count;
  _pages->SetPage(page, isAnimated);
  ShowPage(page, isAnimated);
}

void PostcardScreenVc::ShowPage(int page, bool isAnimated) {
  // A won event has every page solved, whatever the index says. The three conditions exclude each
  // other, so at most one button is seen.
  const bool isSolved = Event().State() == LiveOpsEventState::Won || page < _activeCardIndex;
  _nextButton->Owner().SetActive(isSolved && PostcardsCount() > 1);
  _playButton->Owner().SetActive(!isSolved && page == _activeCardIndex);
  _backToActivePostcardFromFutureButton->Owner().SetActive(!isSolved && page > _activeCardIndex);
  for (const auto& marks : _paginator) marks->SetPage(page, _activeCardIndex);
  auto* preview = Preview();
  if (!preview) return;
  if (preview->Stage() == page)
    preview->ShowAnimation(isAnimated);
  else
    preview->HideAnimation(isAnimated);
}

// One that is not shown yet comes as soon as nothing lies over the screen.
void PostcardScreenVc::PreparePreview() {
  constexpr float Delay = 0.2f;
  auto* preview = Preview();
  if (!preview) return;
  preview->ChangeView(false);
  preview->HideAnimation(false);
  // Hidden at once above, then shown with a delay, and just when its own postcard is in sight.
  // Otherwise ShowPage brings it later.
  if (!IsRewardPending() && !IsTutorialNew() && preview->Stage() == _pages->CurrentPage())
    preview->ShowAnimation(true, Delay);
}

// What the player does ----------------------------------------------------------------------------

void PostcardScreenVc::OnSubscribe() {
  LiveOpsEventScreenGeneric::OnSubscribe();
  _pages->SetEnabled(true);
  _pages->Swiped.Add(WhileSubscribed(), [this](int page) {
    engine::Button::PlaySound("Button");
    // The pager has already turned the page, so only what depends on it is brought up to date.
    ShowPage(page, true);
  });
  _playButton->Clicked.Add(WhileSubscribed(), [this] { OnPlayButtonClick(); });
  _nextButton->Clicked.Add(WhileSubscribed(), [this] { MoveTo(_pages->CurrentPage() + 1, true); });
  _backToActivePostcardFromFutureButton->Clicked.Add(WhileSubscribed(),
                                                     [this] { MoveTo(_activeCardIndex, true); });
  engine::Input::Get().KeyPressed.Add(WhileSubscribed(),
                                      [this](const engine::KeyPress& key) { OnKey(key); });
}

void PostcardScreenVc::OnUnsubscribe() {
  _pages->SetEnabled(false);
  LiveOpsEventScreenGeneric::OnUnsubscribe();
}

void PostcardScreenVc::OnKey(const engine::KeyPress& key) {
  const int way = _pages->WayOf(key), page = _pages->CurrentPage() + way;
  // Keys stop at both ends, unlike the next button, which goes round through MoveTo.
  if (way == 0 || page < 0 || page >= PostcardsCount()) return;
  engine::Button::PlaySound("Button");
  MoveTo(page, true);
}

void PostcardScreenVc::OnPlayButtonClick() {
  if (SelectedLevelView()) Play(SelectedLevelView()->Level, _playButton->Owner());
}

void PostcardScreenVc::OnInfoButtonPressed() {
  _manager->Open<LiveOpsEventTutorialPopUpBase>({.CurrentPage = _pages->CurrentPage()}, true);
}

// After a win -------------------------------------------------------------------------------------

engine::Routine PostcardScreenVc::ShowSolved(PostcardStageView* whole) {
  constexpr float Look = 0.25f, LookAtWhole = 2;  // seconds
  Tween step;
  const std::function canBegin = [this] { return IsSubscribed(); };
  // Reads step anew each time, so the same test serves for both animations. The reference holds
  // because step lives as long as the routine.
  const std::function isOver = [&step] { return !step.IsActive(); };

  co_await engine::Until(canBegin);
  if (whole) {
    // Buttons, swipes and keys go with the subscription; the way back is held by the manager and
    // has to be emptied as well.
    Unsubscribe();
    _manager->OnEscape = {};
  }
  co_await engine::RealSeconds(Look);
  for (const auto& postcard : _stageViews)
    if (postcard->IsSolvedNow()) step = postcard->ShowSolved();
  co_await engine::Until(isOver);
  if (whole) {
    Controller().SoundManager().RequestSound(AudioPlacement::TrophySound);
    step = whole->StartWinAnimation();
    co_await engine::Until(isOver);
    co_await engine::RealSeconds(LookAtWhole);
    // Has to come before the reward opens, so that the screen listens again once that is closed.
    SubscribeAgain();
  }
  if (!IsRewardPending()) co_return;
  // Runs after the reward. The screen moves on unless the event is won or turns out to be lost.
  OpenRewardPopup([this] {
    if (Event().State() != LiveOpsEventState::Won && !CheckEventLost(true))
      MoveTo(_activeCardIndex, true);
  });
}

}  // namespace liveops
