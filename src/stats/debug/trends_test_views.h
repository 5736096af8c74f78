/*
 * Rows of a test window in which a developer sets a day, a score, mistakes and a time. A click
 * calls the virtual step of the row, which stores a value within its bounds and then calls
 * UpdateView, and that asks the row for its text. A row that changes its value by another path has
 * to call UpdateView itself. The chosen day lives in a date provider that others can read through
 * Dates.
 */
#pragma once
#include <algorithm>
#include <optional>

#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "stats/trends/date_provider.h"

namespace stats {

// A clock whose day can be chosen.
class TestDateProvider : public DateProvider {
 public:
  // Until a day is set this follows the real clock; afterwards it stands still at the chosen day.
  engine::DateTime Today() const override { return _today.value_or(DateProvider::Today()); }
  void SetTodayDate(const engine::DateTime& date) { _today = date; }

 private:
  std::optional<engine::DateTime> _today;
};

// A value between two buttons that change it.
class TrendsTestValueViewBase : public engine::Component {
 public:
  void OnCreate() override;
  // Shows the starting value, before any button has been clicked.
  void OnEnable() override { UpdateView(); }

 protected:
  virtual void DecreaseValue() = 0;
  virtual void IncreaseValue() = 0;
  virtual std::string Text() const = 0;
  void UpdateView() { _valueText->SetText(Text()); }

 private:
  engine::Ref<engine::Button> _decreaseValueButton, _increaseValueButton;
  engine::Ref<engine::Text> _valueText;

 public:
  using Described = engine::Fields<&TrendsTestValueViewBase::_decreaseValueButton,
                                   &TrendsTestValueViewBase::_increaseValueButton,
                                   &TrendsTestValueViewBase::_valueText>;
};

// The day. None is later than the real one.
class TrendsTestDateView : public TrendsTestValueViewBase {
 public:
  // A reference to the row's own provider, so whoever holds it sees later changes of the day and
  // must not outlive the row.
  const TestDateProvider& Dates() const { return _dateProvider; }

 private:
  void DecreaseValue() override { SetDate(_dateProvider.Yesterday()); }
  void IncreaseValue() override {
    // If the real day is 5 May and 4 May is chosen, one click gives 5 May; a further click
    // compares 6 May with 5 May and stays there.
    SetDate(std::min(_dateProvider.Today().AddDays(1), RealDates.Today()));
  }
  std::string Text() const override;
  void SetDate(const engine::DateTime& date) {
    // Comes before UpdateView, because Text reads the day from the provider.
    _dateProvider.SetTodayDate(date);
    UpdateView();
  }

  TestDateProvider _dateProvider;

 public:
  using Described = engine::Extends<TrendsTestValueViewBase>;
};
inline const bool TrendsTestDateViewKnown = engine::Know<TrendsTestDateView>();

class TrendsTestIntValue : public TrendsTestValueViewBase {
 public:
  int Value() const { return value; }
  // The buttons come through here too, so a class that overrides it sets bounds for clicks as well
  // as for direct calls. With a value of 0 and a step of 1, a decrease asks for -1 and 0 is kept.
  virtual void SetValue(int number) {
    value = std::max(number, 0);
    UpdateView();
  }

 protected:
  std::string Text() const override { return std::to_string(value); }

 private:
  void DecreaseValue() override { SetValue(value - step); }
  void IncreaseValue() override { SetValue(value + step); }

  int value = 0, step = 1;

 public:
  using Described = engine::Extends<TrendsTestValueViewBase, &TrendsTestIntValue::value,
                                    &TrendsTestIntValue::step>;
};

// Adds no behaviour, only a type by which the window tells the score from its other rows.
class TrendsTestScoreView : public TrendsTestIntValue {
 public:
  using Described = engine::Extends<TrendsTestIntValue>;
};
inline const bool TrendsTestScoreViewKnown = engine::Know<TrendsTestScoreView>();

class TrendsTestMistakesView : public TrendsTestIntValue {
 public:
  void SetValue(int number) override {
    // The upper bound is applied here and the lower one in the base class: with a maximum of 3, 4
    // becomes 3 and -1 becomes 0.
    TrendsTestIntValue::SetValue(std::min(number, maxMistakes));
  }

 private:
  int maxMistakes = 3;

 public:
  using Described = engine::Extends<TrendsTestIntValue, &TrendsTestMistakesView::maxMistakes>;
};
inline const bool TrendsTestMistakesViewKnown = engine::Know<TrendsTestMistakesView>();

// In seconds.
class TrendsTestTimeView : public TrendsTestIntValue {
  std::string Text() const override;

 public:
  using Described = engine::Extends<TrendsTestIntValue>;
};
inline const bool TrendsTestTimeViewKnown = engine::Know<TrendsTestTimeView>();

class TrendsTestTrendView : public engine::Component {
 public:
  void Init(const std::string& text) { _trendText->SetText(text); }

 private:
  engine::Ref<engine::Text> _trendText;

 public:
  using Described = engine::Fields<&TrendsTestTrendView::_trendText>;
};
inline const bool TrendsTestTrendViewKnown = engine::Know<TrendsTestTrendView>();

}  // namespace stats
