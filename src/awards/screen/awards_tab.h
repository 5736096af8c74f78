#pragma once
#include "awards/store/awards_manager.h"
#include "engine/ui/canvas_group.h"
#include "ui/controls/recycling_list.h"

namespace awards {

// A page of the screen: years below one another, the newest first, each with its shelves.
class AwardsTabAbstract : public engine::Component, public ui::IScrollerDataProvider {
 public:
  engine::Event<int> YearChanged;  // the one that is seen

  virtual AwardType Type() const = 0;
  void OnShow(bool animated);  // with what there is now
  void OnHide();
  float ContentHeight() const;  // of all that it shows

  int GetCount() const override { return static_cast<int>(_items.size()); }
  float GetHeight(int index) const override;
  const engine::Template* GetItemReference(int index) const override;
  void FillItem(engine::Node& row, int index) override;

 protected:
  void OnCreate() override;

  // Calls AddSection for each year, in order.
  virtual void CollectAwards() = 0;
  void AddSection(int year, std::size_t count);
  virtual void FillHeader(engine::Node& row, int year);
  virtual void FillCell(engine::Node& cell, std::size_t award) = 0;

 private:
  // A shelf, or without awards the header of its year.
  struct Row {
    int Year;
    std::size_t First, Count;
  };
  void FollowYear();

  engine::Ref<ui::RecyclingList> _scroller;
  engine::Ref<engine::CanvasGroup> _groupFader;
  engine::Ref<engine::Node> _empty;  // in its place while there are no awards
  engine::TemplateRef headerTemplate, rowTemplate;
  float headerHeight = 46, rowHeight = 140;
  int countInRow = 3;

  std::vector<Row> _items;
  std::size_t _count = 0;
  int _year = 0;

 public:
  using Described =
      engine::Fields<&AwardsTabAbstract::_scroller, &AwardsTabAbstract::_groupFader,
                     &AwardsTabAbstract::_empty, &AwardsTabAbstract::headerTemplate,
                     &AwardsTabAbstract::rowTemplate, &AwardsTabAbstract::headerHeight,
                     &AwardsTabAbstract::rowHeight, &AwardsTabAbstract::countInRow>;
};

class AwardsTabChallenges : public AwardsTabAbstract {
 public:
  engine::Event<const AwardChallenge&> Clicked;

  AwardType Type() const override { return AwardType::Challenge; }
  // Its cups, as the page shows them.
  std::vector<AwardChallenge> CupsOf(int year) const;

 private:
  void CollectAwards() override;
  void FillHeader(engine::Node& row, int year) override;
  void FillCell(engine::Node& cell, std::size_t award) override;

  std::vector<AwardChallenge> _cups;

 public:
  using Described = engine::Extends<AwardsTabAbstract>;
};
inline const bool AwardsTabChallengesKnown = engine::Know<AwardsTabChallenges>();

class AwardsTabEvents : public AwardsTabAbstract {
 public:
  AwardType Type() const override { return AwardType::Event; }

 private:
  void CollectAwards() override;
  void FillCell(engine::Node& cell, std::size_t award) override;

  std::vector<AwardEvent> _awards;

 public:
  using Described = engine::Extends<AwardsTabAbstract>;
};
inline const bool AwardsTabEventsKnown = engine::Know<AwardsTabEvents>();

}  // namespace awards
