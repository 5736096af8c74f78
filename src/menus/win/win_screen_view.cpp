/*
 * Draws the win screen and animates the board's way from the game into a quilt. SetBoard comes
 * first: it picks the quilt that SetColors, SetDay and the animations work on, and marks the next
 * show as an arrival. PlayShow then flies the quilt home, fades in the controls and lets the cards
 * follow, while TakeOverFrom fades the game's window over the same time. Sewing starts after the
 * flight and runs on its own in _sewing, which WaitFor watches.
 */
#include "menus/win/win_screen_view.h"

#include <algorithm>

#include "engine/ui/graphics/box.h"
#include "ui/kit/place_above_cards.h"

namespace menus {

using engine::Paint;
using engine::Tween;

namespace {

// Seconds.
constexpr float Flight = 0.6f, GroupFade = 0.3f, Sewing = 1.2f;
// Counted from the end of the flight: the seam runs from 0.7 to 1.7 seconds of the arrival, within
// the sewing, which runs from 0.6 to 1.8.
constexpr float SeamDelay = 0.1f, SeamTime = 1;

void ShowButton(engine::Button& button, const std::string& key) {
  button.Owner().SetActive(!key.empty());
  if (!key.empty()) button.Owner().Find("_label")->Get<engine::Text>()->SetKey(key);
}

// What can be read on a ground that no theme knows.
Paint TextOn(const engine::Color& ground) {
  // The weights add up to 1 and follow how bright the eye finds each colour. A yellow of 1, 0.8,
  // 0.2 gives 0.79 and gets the dark-ground paint's counterpart "onPatch"; pure blue gives 0.11
  // and gets white.
  const float brightness = 0.3f * ground.R + 0.59f * ground.G + 0.11f * ground.B;
  return brightness > 0.6f ? Paint::Named("onPatch") : Paint(engine::White);
}

}  // namespace

// What it shows -----------------------------------------------------------------------------------

void WinScreenView::SetTexts(const Texts& texts) {
  _title->SetKey(texts.TitleKey);
  ShowButton(*_nextButton, texts.NextKey);
  ShowButton(*_mainButton, texts.MainKey);
}

void WinScreenView::SetColors(const Colors& colors) {
  const auto& own = colors.OwnGround;
  // Kept for TakeOverFrom, which has to fade in a ground that differs from the game's.
  _hasOwnGround = own.has_value();
  const auto [bottom, top] = own.value_or(
      Ground{Paint::Named("BackgroundBottomColor"), Paint::Named("BackgroundTopColor")});
  _background->Owner().Get<engine::Box>()->SetGradient({bottom, top});
  _title->SetPaint(own ? TextOn(top.Get()) : Paint::Named("ink"));
  _description->SetPaint(own ? TextOn(top.Get()) : Paint::Named("inkSoft"));
  _quilt->SetShadow(colors.Shadow);
  // Compares the colours themselves, so an own paint of the usual colour counts as usual. An own
  // button is mixed with a tenth of black when pressed: 0.5 becomes 0.45.
  const bool isOwn = colors.Button.Get() != Paint::Named("WinScreen_WinButton_BackColor").Get();
  const Paint pressed = isOwn ? Paint(engine::Lerp(colors.Button.Get(), {0, 0, 0, 1}, 0.1f))
                              : Paint::Named("heroPressed");
  _nextButton->SetColors({.normal = colors.Button, .pressed = pressed}, true);
  NextLabel().SetPaint(isOwn ? TextOn(colors.Button.Get())
                             : Paint::Named("WinScreen_WinButton_TextColor"));
}

void WinScreenView::SetBoard(const WinScreenSettings& win) {
  // Ends what still runs on both boards, or an old animation would go on writing into the state
  // set below.
  engine::CompleteAll(_board.Get());
  engine::CompleteAll(_mathBoard.Get());
  _board->Owner().SetActive(win.Board != nullptr);
  _mathBoard->Owner().SetActive(win.MathBoard != nullptr);
  if (win.Board) _board->Show(*win.Board, win.IsLocked);
  if (win.MathBoard) _mathBoard->Show(*win.MathBoard);
  // The math board wins if both are given. With neither, this is the hidden usual board, so other
  // methods ask whether the quilt is active and not whether it is null.
  _quilt = win.MathBoard ? static_cast<board::WinQuilt*>(_mathBoard.Get()) : _board.Get();
  _isArriving = true;
  _progressOnStart.reset();
  _dayTab->Owner().SetActive(false);
  _boardPlace = win.BoardPlace;
  // The seam is left closed, as it looks without an arrival; Fly opens it again where needed.
  _quilt->SetSeam(1);
  _thread->SetPart(0);
}

void WinScreenView::SetDay(int day, float progressOnStart) {
  _progressOnStart = progressOnStart;
  // Relies on SetBoard having run: it chooses the quilt asked here, and it would clear the day
  // again if it came later.
  _dayTab->Owner().SetActive(_quilt->Owner().IsActiveSelf());
  _dayText->SetText(std::to_string(day));
}

void WinScreenView::SetCards(const std::optional<std::vector<std::string>>& templates) {
  _list->SetWidgets(templates);
  // Stays empty without templates, which is not the same as zero cards. The count needs the
  // widgets that SetWidgets has just made.
  std::optional<int> coming;
  if (templates)
    coming = static_cast<int>(std::ranges::count_if(
        _list->Widgets(), [](const auto& card) { return card->GetWidgetStateOnShow(); }));
  for (auto* part : Owner().GetAllInChildren<ui::PlaceAboveCards>()) part->MakeRoom(coming);
}

void WinScreenView::ShowStars(int count) {
  _thread->Owner().SetActive(false);
  // Kept in the same place as the sewing, so that WaitFor also waits for the stars.
  _sewing = _stars->Show(count, _quilt->Owner());
}

void WinScreenView::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  // Running animations are ended before the layout changes, since they aim at places of the old
  // one. The quilt and the list are placed anew after it.
  FinishAnimation();
  engine::CompleteAll(_quilt.Get());
  BaseWindowView::OnOrientationChanged(orientation);
  _quilt->MoveHome();
  _list->Fit();
}

// The arrival -------------------------------------------------------------------------------------

Tween WinScreenView::PlayShow(ui::Action showLogic, ui::Action onComplete) {
  showLogic();
  _list->Fit();
  // Showing the same board again has no arrival, so the callback runs at once and an empty tween
  // is returned.
  if (!_isArriving) {
    onComplete();
    return {};
  }
  engine::Sequence arrival(this);
  const bool hasBoard = _quilt->Owner().IsActiveSelf();
  if (hasBoard) Fly(arrival);
  _list->ShowWidgets(arrival, hasBoard ? Flight : 0);
  // The flag falls before the callback runs, so that whoever asks IsArriving() there is told no.
  return arrival.Then([this] { _isArriving = false; }).Then(std::move(onComplete));
}

void WinScreenView::TakeOverFrom(engine::Node& game, ui::Action onComplete) {
  // Hidden, the background lets the game show through. An own ground fades in over the flight; the
  // theme's ground stays hidden until the flight ends, where the switch is not seen because both
  // are alike.
  _background->SetAlpha(0);
  if (_hasOwnGround) FadeTo(*_background, 1, Flight);
  std::vector<engine::Ref<engine::CanvasGroup>> parts;
  for (engine::Node* part : game.Children()) {
    auto* group = part->Get<engine::CanvasGroup>();
    // Uses a part's group if it has one and adds one otherwise. The references are kept to set the
    // alpha back at the end, where parts that are gone are skipped.
    parts.push_back(group ? group : &part->Add<engine::CanvasGroup>());
    FadeTo(*parts.back(), 0, Flight - GroupFade);
  }
  // It may be seen again, with another level.
  Tween::Call(this, Flight, [this] { _background->SetAlpha(1); })
      .Then(std::move(onComplete))
      .Then([parts] {
        for (const auto& part : parts)
          if (part) part->SetAlpha(1);
      });
}

void WinScreenView::Fly(engine::Sequence& arrival) {
  for (const auto& group : {_heading, _buttons, _dayTab}) group->SetAlpha(0);
  _quilt->SetSewn(0);
  _quilt->SetSeam(_progressOnStart.value_or(1));
  // The quilt is put where the game had its board before GoHome is asked for, so that the flight
  // starts there.
  _quilt->MoveTo(_boardPlace);
  arrival.Insert(0, _quilt->GoHome(Flight));
  arrival.Insert(0, Tween::Value(_quilt.Get(), 0, 1, Flight, [this](float part) {
                      _quilt->SetBound(part);
                    }).Ease(engine::Ease::InOutSine));
  for (const auto& group : {_heading, _buttons, _dayTab})
    arrival.Insert(Flight - GroupFade, FadeTo(*group, 1, GroupFade));
  arrival.CallAt(Flight, [this] { Sew(); });
  if (!_progressOnStart) return;
  // With a progress of 0.4 the seam stands at 0.4 during the flight and then runs evenly to 1.
  arrival.Insert(Flight + SeamDelay,
                 Tween::Value(_quilt.Get(), *_progressOnStart, 1, SeamTime, [this](float part) {
                   _quilt->SetSeam(part);
                 }).Ease(engine::Ease::Linear));
}

// Cage by cage, then the thread. Nobody has to wait for it.
void WinScreenView::Sew() {
  if (!_quilt->Owner().IsActiveSelf()) return;  // stars stand there

  constexpr float Patches = 0.7f;  // of the time
  // The patches take the first 0.7 of the eased value and the thread the rest. At 0.35 half of the
  // patches are sewn and the thread is at 0; at 0.85 the patches are done and the thread is at
  // 0.5.
  _sewing = Tween::Value(_quilt.Get(), 0, 1, Sewing, [this](float part) {
              _quilt->SetSewn(std::min(part / Patches, 1.0f));
              _thread->SetPart(std::max((part - Patches) / (1 - Patches), 0.0f));
            }).Ease(engine::Ease::OutSine);
}

engine::Routine WinScreenView::WaitFor(std::function<void()> action) {
  const std::function<bool()> isSeen = [this] {
    return !_sewing.IsActive() && std::ranges::none_of(_list->Widgets(), [](const auto& card) {
      return card && card->IsChanging();
    });
  };
  // Asks again until neither the sewing nor a card is moving, and only then runs the action.
  co_await engine::Until(isSeen);
  action();
}

}  // namespace menus
