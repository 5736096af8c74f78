#pragma once
#include "liveops/screens/postcard/patch_marks.h"
#include "liveops/screens/postcard/postcard_stage_view.h"

namespace liveops {

// What there is of a postcard, in small: the whole picture, its patches, or nothing yet.
class PostcardMark : public engine::Component {
 public:
  void Show(const PostcardStageView& postcard, int chosenLevelNum);
  void SetInSight(bool isInSight) { _inSight->SetActive(isInSight); }

 private:
  engine::Ref<engine::Node> _whole, _locked, _inSight;
  engine::Ref<engine::Image> _picture;
  engine::Ref<PatchMarks> _patches;
  engine::OptionalRef<engine::Text> _title, _count;

 public:
  using Described =
      engine::Fields<&PostcardMark::_whole, &PostcardMark::_locked, &PostcardMark::_inSight,
                     &PostcardMark::_picture, &PostcardMark::_patches, &PostcardMark::_title,
                     &PostcardMark::_count>;
};
inline const bool PostcardMarkKnown = engine::Know<PostcardMark>();

// All postcards of an event, one after the other. They tell which one is in sight.
//
//   <HorizontalGroup/><PostcardMarks markTemplate="event/mark"/>
class PostcardMarks : public engine::Component {
 public:
  void Show(const std::vector<engine::Ref<PostcardStageView>>& postcards, int chosenLevelNum);
  void SetPage(int page, int activePage);

 private:
  engine::TemplateRef markTemplate;
  bool marksActivePage = true;  // also when the postcard in sight is the one to play

  std::vector<engine::Ref<PostcardMark>> _marks;

 public:
  using Described = engine::Fields<&PostcardMarks::markTemplate, &PostcardMarks::marksActivePage>;
};
inline const bool PostcardMarksKnown = engine::Know<PostcardMarks>();

}  // namespace liveops
