#pragma once
#include "ui/kit/base_banner.h"

namespace menus {

// A banner's place in the row. It is free, and takes no room, until a banner stands in it:
//
//   <use template="menus/banners/place"><BannerAdapter priority="3"/>
//     <use template="events/banner" id="_banner" fill=""/>
//   </use>
class BannerAdapter : public engine::Component {
 public:
  // The banner; null while there is none in the game.
  ui::BaseBanner* Banner() const { return _banner.Get(); }
  // The row is moved to the highest one when its screen comes.
  int Priority() const { return priority; }
  // Whether it comes together with the others, and not only when it is asked for.
  bool ComesWithAll() const { return comesWithAll; }

  virtual void Initialize();

 private:
  void SetShown(bool isShown);

  engine::OptionalRef<ui::BaseBanner> _banner;
  int priority = 0;
  bool comesWithAll = true;

 public:
  using Described = engine::Fields<&BannerAdapter::_banner, &BannerAdapter::priority,
                                   &BannerAdapter::comesWithAll>;
};
inline const bool BannerAdapterKnown = engine::Know<BannerAdapter>();

// The places on the start screen.
class DcBannerAdapter : public BannerAdapter {
 public:
  void Initialize() override;
  using Described = engine::Extends<BannerAdapter>;
};
inline const bool DcBannerAdapterKnown = engine::Know<DcBannerAdapter>();

class LiveOpsBannerAdapter : public BannerAdapter {
 public:
  using Described = engine::Extends<BannerAdapter>;
};
inline const bool LiveOpsBannerAdapterKnown = engine::Know<LiveOpsBannerAdapter>();

class MathPuzzleBannerAdapter : public BannerAdapter {
 public:
  using Described = engine::Extends<BannerAdapter>;
};
inline const bool MathPuzzleBannerAdapterKnown = engine::Know<MathPuzzleBannerAdapter>();

}  // namespace menus
