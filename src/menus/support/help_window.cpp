/*
 * Keeps a list of questions, gathered once in OnInit, and narrows it to those that hold the words
 * typed. Each showing starts afresh, with every listed question folded, the search empty and the
 * list scrolled back. Folding and searching both go through _questions, so a question missing
 * there takes part in neither.
 */
#include "menus/support/help_window.h"

#include <sstream>

#include "core/container/project_context.h"
#include "core/util/text_extensions.h"
#include "engine/device/folders.h"
#include "engine/ui/input/input.h"
#include "services/local/local_plugins.h"

namespace menus {

void HelpQuestion::OnCreate() {
  // The answer's own active flag is the only record of whether it is unfolded.
  Owner().Get<engine::Button>()->Clicked.Add(this,
                                             [this] { Unfold(!_answer->Owner().IsActiveSelf()); });
}

void HelpQuestion::Unfold(bool isUnfolded) {
  _answer->Owner().SetActive(isUnfolded);
  _arrow->SetRotation(isUnfolded ? 180 : 0);
}

bool HelpQuestion::Has(const std::string& words) const {
  // The answer is searched even while it is folded up.
  const std::string text = core::Folded(_question->GetText() + " " + _answer->GetText());
  std::istringstream wanted(core::Folded(words));
  // Order does not matter, and each word may match inside a longer one: "gam sav" finds "saved
  // games". Without words the loop never runs, so everything matches.
  for (std::string word; wanted >> word;)
    if (text.find(word) == text.npos) return false;
  return true;
}

void HelpWindow::OnInit() {
  const engine::Folders& folders = engine::Folders::Get();
  _savesQuestion->Answer().SetKey("help_saves_text", folders.Player.string());
  _importQuestion->Answer().SetKey("help_import_text", folders.Persistent.string());
  const auto& online = core::Service<services::LocalPlugins>().Settings();
  // The question on rivals is listed only where an address for tournaments is set.
  for (HelpQuestion* question : _card->GetAllInChildren<HelpQuestion>())
    if (question != _rivalsQuestion.Get() || !online.Address("tournaments").empty())
      _questions.emplace_back(question);
}

void HelpWindow::ShowLogic(ui::Action onComplete) {
  for (const auto& question : _questions) question->Unfold(false);
  _search->SetValue("");
  Find("");
  // Stopped first, so that movement left from before does not carry the list away from the
  // position set next.
  _scrollRect->StopMovement();
  _scrollRect->SetNormalizedPosition({0, 1});
  SupportWindow::ShowLogic(std::move(onComplete));
}

void HelpWindow::OnSubscribe() {
  SupportWindow::OnSubscribe();
  _search->Changed.Add(WhileSubscribed(), [this](const std::string& words) { Find(words); });
  engine::Input::Get().Select(&_search->Owner());  // whoever has a keyboard just types
}

void HelpWindow::Find(const std::string& words) {
  bool isFound = false;
  for (const auto& question : _questions) {
    const bool isWanted = question->Has(words);
    question->Owner().SetActive(isWanted);
    isFound = isFound || isWanted;
  }
  _card->SetActive(isFound);
  _nothing->SetActive(!isFound);
}

}  // namespace menus
