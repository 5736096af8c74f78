#pragma once
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layout_group.h"

namespace stats {

class StatsOverallSection;

// The ground of a section on a tablet: a cage that has its name where others have their sum.
class StatsPatch : public engine::Graphic {
 public:
  void Dress(const engine::Paint& ground, const engine::Paint& seam);
  void OnDraw(engine::Painter& painter) override;

 private:
  engine::Ref<engine::Text> _name;
  engine::Ref<engine::Node> _list;  // of the metrics, with a line between two
  engine::Paint _seam;

 public:
  using Described = engine::Extends<Graphic, &StatsPatch::_name, &StatsPatch::_list>;
};
inline const bool StatsPatchKnown = engine::Know<StatsPatch>();

// Sews the sections together. Each metric takes as much of a row as the others there; those with
// long values need more room.
class StatsQuiltGroup : public engine::LayoutGroup {
 public:
  struct Piece {
    int Items;
    bool HasLongValues;
  };
  // How many pieces stand in each row of a quilt that is this wide.
  static std::vector<int> GetRows(const std::vector<Piece>& pieces, float width);

  // All badges of a row stand below their values where one of them has no room beside its own.
  // To be asked for when the sections have other figures.
  void PlaceBadges();
  void OnSizeChanged() override;

 protected:
  Wish Measure(engine::Axis axis) override;
  void Place(engine::Axis axis) override;

 private:
  std::vector<StatsOverallSection*> Sections() const;
  std::vector<Piece> Pieces() const;

  float rowHeight = 184;

 public:
  using Described = engine::Fields<&StatsQuiltGroup::rowHeight>;
};
inline const bool StatsQuiltGroupKnown = engine::Know<StatsQuiltGroup>();

}  // namespace stats
