#pragma once
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/scroll_view.h"
#include "menus/support/support_window.h"
#include "puzzle/progress/game_constants.h"

namespace menus {

// A common question. A touch unfolds its answer, the next one folds it up.
class HelpQuestion : public engine::Component {
 public:
  engine::Text& Answer() const { return *_answer; }
  void Unfold(bool isUnfolded);
  // Whether all these words, also parts of them, are in the question or its answer.
  bool Has(const std::string& words) const;

  void OnCreate() override;

 private:
  engine::Ref<engine::Text> _question, _answer;
  engine::Ref<engine::Node> _arrow;

 public:
  using Described =
      engine::Fields<&HelpQuestion::_question, &HelpQuestion::_answer, &HelpQuestion::_arrow>;
};
inline const bool HelpQuestionKnown = engine::Know<HelpQuestion>();

// Answers what players often ask, and finds it by a word.
class HelpWindow : public SupportWindow {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::Help; }

 private:
  void OnInit() override;
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void Find(const std::string& words);

  std::vector<engine::Ref<HelpQuestion>> _questions;
  engine::Ref<HelpQuestion> _savesQuestion, _importQuestion, _rivalsQuestion;
  engine::Ref<engine::Node> _card, _nothing;
  engine::Ref<engine::InputField> _search;
  engine::Ref<engine::ScrollView> _scrollRect;

 public:
  using Described =
      engine::Extends<SupportWindow, &HelpWindow::_savesQuestion, &HelpWindow::_importQuestion,
                      &HelpWindow::_rivalsQuestion, &HelpWindow::_card, &HelpWindow::_nothing,
                      &HelpWindow::_search, &HelpWindow::_scrollRect>;
};
inline const bool HelpWindowKnown = engine::Know<HelpWindow>();

}  // namespace menus
