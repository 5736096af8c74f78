#pragma once
#include "awards/screen/award_picture.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/text.h"
#include "ui/controls/stars_progress_bar.h"

namespace awards {

// The cup of a month: in colour when it is won, else as stitches with its number, and how many days
// are solved. A tap leads to the month.
class ChallengeCellView : public engine::Button {
 public:
  void SetData(const AwardChallenge& cup, bool showProgressOnZero, std::function<void()> onClick);
  void ShowStars(int starsCount);  // after that; most games have none

 protected:
  void OnCreate() override;

 private:
  engine::Ref<AwardPicture> _picture;
  engine::Ref<engine::Node> _openCup;
  engine::Ref<engine::Text> _number, _textTitle, _textProgress;

  engine::Ref<ui::StarsProgressBar> _progressBar;
  bool _isWon = false;
  std::function<void()> _onClick;

 public:
  using Described =
      engine::Extends<Button, &ChallengeCellView::_picture, &ChallengeCellView::_openCup,
                      &ChallengeCellView::_number, &ChallengeCellView::_textTitle,
                      &ChallengeCellView::_textProgress>;
};
inline const bool ChallengeCellViewKnown = engine::Know<ChallengeCellView>();

// What an event gave: a medal, or a postcard in its frame.
class EventCellView : public engine::Component {
 public:
  void SetData(const AwardEvent& award, engine::Vec2 customOffset);

 private:
  engine::Ref<AwardPicture> _picture;
  engine::Ref<engine::Box> _frameImage;
  engine::Ref<engine::Text> _textTitle, _textTime;
  engine::Vec2 sizePostcard{68, 68}, sizeMedal{77, 100};
  std::vector<engine::Paint> frameColors;  // bronze, silver, gold, wooden

 public:
  using Described = engine::Fields<&EventCellView::_picture, &EventCellView::_frameImage,
                                   &EventCellView::_textTitle, &EventCellView::_textTime,
                                   &EventCellView::sizePostcard, &EventCellView::sizeMedal,
                                   &EventCellView::frameColors>;
};
inline const bool EventCellViewKnown = engine::Know<EventCellView>();

}  // namespace awards
