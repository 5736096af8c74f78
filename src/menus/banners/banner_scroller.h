#pragma once
#include <set>
#include <vector>

#include "engine/ui/controls/scroll_view.h"
#include "ui/windows/device_specific_value.h"

namespace menus {

// How banners stand in their row; canvas units.
struct BannerScrollSettings {
  float Spacing = 8;
  int ReferencedBannersCount = 3;  // a page is made for so many; it takes more if there is room
  float BannerPreferredWidthHorizontal = 125;
  float BannerHeight = 136;
  bool SharesWidth = false;  // fewer than a page takes are as wide as that, together

  using Described =
      engine::Fields<&BannerScrollSettings::Spacing, &BannerScrollSettings::ReferencedBannersCount,
                     &BannerScrollSettings::BannerPreferredWidthHorizontal,
                     &BannerScrollSettings::BannerHeight, &BannerScrollSettings::SharesWidth>;
};

// A row of banners that shows a page of them, in its middle, and always comes to rest with whole
// ones. The children of its content are places for banners: those that are active stand in the row,
// in their order. A row that fits on one page does not move.
//
// It remembers for the whole run where the player has left it.
class BannerScroller : public engine::ScrollView {
 public:
  engine::Event<> Swiped;  // a finger has moved it, or tried to

  // Until Show and after Hide, banners come and go without moving the row, but for those that have
  // never been there.
  void Show();
  void Hide() { _isShown = false; }
  void OnBannerShown(const engine::Node& banner);
  void OnBannerHidden();

  // At once; a banner that is not there changes nothing.
  void ScrollToBanner(const engine::Node& banner);
  void InterruptDragging();

  void OnBeginDrag(engine::Pointer& pointer) override;
  void OnEndDrag(engine::Pointer& pointer) override;
  bool OnWheel(engine::Vec2 notches) override;
  void OnSizeChanged() override;
  void OnEnable() override { Arrange(); }
  // In a group of a screen, a row without banners takes no room.
  Wish HeightWish() override;

 private:
  struct Page {
    int Count;    // of banners
    float Width;  // of one
    float Step;   // from one to the next
  };
  Page GetPage() const;
  std::vector<engine::Node*> Banners() const;
  void Arrange();

  // Banners are counted along the row, and the last one of a page says where the row stands.
  int LastBanner() const;
  int ClosestBanner() const;
  void ScrollTo(int index, bool isGliding = false);

  ui::DeviceSpecificValue<BannerScrollSettings> settings;
  bool _isShown = false;
  engine::Tween _movement;

  // Places in the content, which are the same in every row of the run.
  static inline int _lastPlace = 0;
  static inline std::set<int> _seenPlaces;

 public:
  static void ForgetRun();  // for tests
  using Described = engine::Extends<ScrollView, &BannerScroller::settings>;
};
inline const bool BannerScrollerKnown = engine::Know<BannerScroller>();

}  // namespace menus
