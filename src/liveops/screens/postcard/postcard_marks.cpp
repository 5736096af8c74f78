/*
 * Keeps a row of small marks in step with the postcards of the screen. Show makes or destroys
 * marks until their number fits and fills them in; SetPage then lights one, so it has to come
 * after Show.
 */
#include "liveops/screens/postcard/postcard_marks.h"

namespace liveops {

void PostcardMark::Show(const PostcardStageView& postcard, int chosenLevelNum) {
  using enum PostcardStageView::StageState;
  const bool isLocked = postcard.State() == Locked;
  const bool isWhole = postcard.SolvedLevels() == static_cast<int>(postcard.Levels().size());
  _locked->SetActive(isLocked);
  _whole->SetActive(isWhole);
  _picture->SetSprite(postcard.Picture());
  _patches->Owner().SetActive(!isLocked && !isWhole);
  _patches->SetLevels(postcard.Levels(), chosenLevelNum);
  // The title is optional, but a mark that has one needs a count as well, since both are filled
  // together.
  if (!_title) return;
  postcard.ShowName(*_title, *_count);
  _title->SetPaint(engine::Paint::Named(isLocked ? "inkSoft" : "ink"));
}

void PostcardMarks::Show(const std::vector<engine::Ref<PostcardStageView>>& postcards,
                         int chosenLevelNum) {
  while (_marks.size() > postcards.size()) {
    _marks.back()->Owner().Destroy();
    _marks.pop_back();
  }
  while (_marks.size() < postcards.size())
    _marks.emplace_back(&markTemplate.Make<PostcardMark>(&Owner()));
  for (std::size_t i = 0; i < postcards.size(); ++i) _marks[i]->Show(*postcards[i], chosenLevelNum);
}

void PostcardMarks::SetPage(int page, int activePage) {
  // With marksActivePage off, page 1 lights nothing while postcard 1 is the one to play.
  for (int i = 0; i < static_cast<int>(_marks.size()); ++i)
    _marks[std::size_t(i)]->SetInSight(i == page && (marksActivePage || i != activePage));
}

}  // namespace liveops
