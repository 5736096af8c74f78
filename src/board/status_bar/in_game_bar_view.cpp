/*
 * Fills the status bar from its model and keeps it up to date. Initialize ties each property to a
 * function that shows it, calling it once at the start and again after each change. All of these
 * listeners hang on one subscription, so dropping that ends them together. Switching a block on or
 * off also lays out the line again.
 */
#include "board/status_bar/in_game_bar_view.h"

#include "board/status_bar/timer_text.h"
#include "core/util/text_format.h"
#include "ui/controls/design_constants.h"
#include "ui/localization/localization_extension.h"

namespace board {

void InGameBarView::Initialize(InGameBarModel& model) {
  // Replacing the subscription ends what listened through an earlier one. Some listeners keep a
  // reference to the model, so it must live as long as they do.
  _subscription = std::make_unique<engine::Trackable>();
  // Calls it now, and after every change.
  const auto follow = [this](auto& property, auto show) {
    property.Changed.Add(_subscription.get(), show);
    show(property.Value());
  };
  const auto showBlock = [&](core::RxProperty<bool>& property, InGameBarBlock& block) {
    follow(property, [this, &block](bool isShown) {
      block.Owner().SetActive(isShown);
      // Which block is the last depends on all of them, so each switch needs a new look at the
      // whole line.
      RefreshAlignment();
    });
  };
  showBlock(model.DateEnabled, *_date);
  showBlock(model.DifficultyEnabled, *_difficulty);
  showBlock(model.ScoreEnabled, *_score);
  showBlock(model.MistakesEnabled, *_mistakes);
  showBlock(model.TimerEnabled, *_timer);

  follow(model.Date, [this](const engine::DateTime& date) { ShowDate(date); });
  follow(model.Difficulty, [this](puzzle::LevelDifficulty difficulty) {
    _difficulty->Value().SetKey(ui::LocalizationExtension::ToLocalizationKeyWinScreen(difficulty));
  });
  follow(model.Score, [this](int score) { _score->Value().SetText(std::to_string(score)); });
  // Taken over before listening, so that the first call finds no difference and a level resumed
  // with 2 mistakes does not flash.
  _mistakesCount = model.Mistakes;
  follow(model.Mistakes, [this, &model](int count) {
    const int before = std::exchange(_mistakesCount, count);
    ShowMistakes(model);
    // From 1 to 2 flashes as a new mistake, from 2 to 1 as one taken back. Without a limit nothing
    // flashes.
    if (before != count && model.MaxMistakes > 0) FlashMistakes(before < count);
  });
  follow(model.MaxMistakes, [this, &model](int) { ShowMistakes(model); });
  follow(model.PlayTime, [this](float time) { _timer->Value().SetText(TimerText(time)); });
  follow(model.DebugInfo, [this](const std::string& info) {
    _debugInfo->SetText(info);
    _debugInfo->Owner().SetActive(!info.empty());
  });
  follow(model.Paused, [this](bool isPaused) {
    _pauseButtonImage->SetSprite(isPaused ? _playIcon : _pauseIcon);
  });
  follow(model.TitleKey, [this](const std::string& key) { ShowTitle(key); });
  follow(model.Streak, [this](int games) { ShowStreak(games); });
}

void InGameBarView::ShowTitle(const std::string& key) {
  _logo->Owner().SetActive(!key.empty());
  if (!key.empty()) _logo->SetKey(key);
}

void InGameBarView::ShowStreak(int games) {
  // Layouts without this text simply show no streak.
  if (!_diffProgressStreakText) return;
  _diffProgressStreakText->Owner().Parent()->SetActive(games > 1);
  _diffProgressStreakText->SetKey("game_screen_streak", games);
}

void InGameBarView::ShowDate(const engine::DateTime& date) {
  _date->Caption().SetKey("month_short_" + std::to_string(date.Month()));
  _date->Value().SetText(std::to_string(date.Day()));
}

void InGameBarView::ShowMistakes(const InGameBarModel& model) {
  _mistakes->Value().SetText(
      core::Format("{0}/{1}", model.Mistakes.Value(), model.MaxMistakes.Value()));
}

void InGameBarView::FlashMistakes(bool isNew) {
  using namespace ui::DesignConstants;
  const engine::Paint usual = engine::Paint::Named("Board_InGameBarViewTextsColor");
  engine::Text& value = _mistakes->Value();
  // A flash that still runs is brought to its end first, so that it cannot write its colour over
  // the new one.
  _flash.Complete();
  value.SetPaint(engine::Paint::Named(isNew ? "error" : "positive"));
  // The tween runs to the plain colour; at its end the named paint itself is put back.
  _flash = ColorTo(value, usual.Get(), isNew ? HeartDecreaseDuration : HeartIncreaseDuration)
               .Then([&value, usual] { value.SetPaint(usual); });
}

// Blocks stand as far apart as there is room. The last one ends at the right edge, and so do its
// texts; one that is alone stands at the left.
void InGameBarView::RefreshAlignment() {
  // Asks for the block's own switch, so the result is the same while the whole bar is hidden.
  const InGameBarBlock *first = nullptr, *last = nullptr;
  for (const auto& block : _mainContents) {
    if (!block->Owner().IsActiveSelf()) continue;
    if (!first) first = block.Get();
    last = block.Get();
  }
  for (std::size_t i = 0; i < _mainContents.size(); ++i) {
    const InGameBarBlock& block = *_mainContents[i];
    // There may be fewer gaps than blocks. If the first and third of three blocks are shown, only
    // the gap after the first is: the second is off, and the third is the last.
    if (i < _emptyContents.size())
      _emptyContents[i]->SetActive(block.Owner().IsActiveSelf() && &block != last);
    const bool isAtRight = &block == last && &block != first;
    const auto align = isAtRight ? engine::TextAlign::Right : engine::TextAlign::Left;
    block.Caption().SetAlign(align);
    block.Value().SetAlign(align);
  }
}

}  // namespace board
