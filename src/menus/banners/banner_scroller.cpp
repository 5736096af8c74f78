#include "menus/banners/banner_scroller.h"

#include <cmath>

namespace menus {

using engine::Axis;
using engine::Node;

// Where banners stand ---------------------------------------------------------------------------

BannerScroller::Page BannerScroller::GetPage() const {
  const BannerScrollSettings& wanted = settings.Value();
  const float area = Owner().Size().X, spacing = wanted.Spacing;
  // Two fit beside each other, however narrow the window is.
  const float width = std::min(wanted.BannerPreferredWidthHorizontal, (area - spacing) / 2);
  // A row that is just as wide as its banners may have lost a bit by rounding.
  constexpr float rounding = 0.01f;
  const float room = (area + spacing) / (wanted.BannerPreferredWidthHorizontal + spacing);
  const int shown = static_cast<int>(Banners().size());
  const int most = std::max(wanted.ReferencedBannersCount, shown);
  const int count = std::clamp(static_cast<int>(room + rounding), 1, most);
  if (!wanted.SharesWidth || shown == 0 || shown >= count) return {count, width, width + spacing};
  const float step = static_cast<float>(count) * (width + spacing) / static_cast<float>(shown);
  return {shown, step - spacing, step};
}

std::vector<Node*> BannerScroller::Banners() const {
  std::vector<Node*> banners = Content().Children();
  std::erase_if(banners, [](const Node* banner) { return !banner->IsActiveSelf(); });
  return banners;
}

void BannerScroller::Arrange() {
  const std::vector<Node*> banners = Banners();
  const Page page = GetPage();
  const float spacing = page.Step - page.Width;
  const float margin =
      (Owner().Size().X - static_cast<float>(page.Count) * page.Step + spacing) / 2;
  float x = margin;
  for (Node* banner : banners) {
    banner->SetInset(Node::Edge::Left, x, page.Width);
    x += page.Step;
  }
  Content().SetWidth(x - spacing + margin);
  SetDirections(static_cast<int>(banners.size()) > page.Count, false);
  if (!Scrolls(Axis::Horizontal)) {
    OnDisable();  // lets go of the finger, which would move it on from where it was
    _movement.Kill();
    SetContentPosition({});
  }
  Relayout();  // the height that it wants
}

engine::Component::Wish BannerScroller::HeightWish() {
  return {.Preferred = Banners().empty() ? 0 : settings.Value().BannerHeight};
}

void BannerScroller::OnSizeChanged() {
  Arrange();
  ScrollTo(LastBanner());
}

// Banners come and go ---------------------------------------------------------------------------

void BannerScroller::Show() {
  _isShown = true;
  ScrollTo(LastBanner());
}

void BannerScroller::OnBannerShown(const Node& banner) {
  Arrange();
  if (!Scrolls(Axis::Horizontal)) return;
  const bool isNew = _seenPlaces.insert(banner.SiblingIndex()).second;
  if (!isNew && !_isShown) return;
  // One that comes further on is brought into view. Otherwise the same ones are seen as before.
  _lastPlace = std::max(_lastPlace, banner.SiblingIndex());
  ScrollTo(LastBanner());
}

void BannerScroller::OnBannerHidden() {
  Arrange();
  if (_isShown) ScrollTo(LastBanner());
}

// Moving ----------------------------------------------------------------------------------------

void BannerScroller::ScrollToBanner(const Node& banner) {
  const std::vector<Node*> banners = Banners();
  const auto found = std::ranges::find(banners, &banner);
  if (found != banners.end()) ScrollTo(static_cast<int>(found - banners.begin()));
}

void BannerScroller::ScrollTo(int index, bool isGliding) {
  if (!Scrolls(Axis::Horizontal)) return;
  const std::vector<Node*> banners = Banners();
  const Page page = GetPage();
  const int first = page.Count - 1;  // that can stand at the page's end
  index = std::clamp(index, first, static_cast<int>(banners.size()) - 1);
  _lastPlace = banners[index]->SiblingIndex();

  const float x = static_cast<float>(first - index) * page.Step;
  _movement.Kill();
  StopMovement();
  if (!isGliding) return SetContentPosition({x, 0});
  _movement = engine::MoveXTo(Content(), x, 0.3f).Ease(engine::Ease::OutBack);
  // Beyond its end, the row would spring back by itself, too.
  _movement.OnStep([this] { StopMovement(); });
}

// The banner itself, or else the next one after it.
int BannerScroller::LastBanner() const {
  const std::vector<Node*> banners = Banners();
  const auto found = std::ranges::find_if(
      banners, [](const Node* banner) { return banner->SiblingIndex() >= _lastPlace; });
  const int index = static_cast<int>(found - banners.begin());
  return std::max(std::min(index, static_cast<int>(banners.size()) - 1), GetPage().Count - 1);
}

int BannerScroller::ClosestBanner() const {
  const Page page = GetPage();
  const int steps = static_cast<int>(std::lround(-ContentPosition().X / page.Step));
  return page.Count - 1 + steps;
}

void BannerScroller::OnBeginDrag(engine::Pointer& pointer) {
  ScrollView::OnBeginDrag(pointer);
  if (IsDragged()) _movement.Kill();  // otherwise the drag is for a list around it
}

void BannerScroller::OnEndDrag(engine::Pointer& pointer) {
  const bool isSwiped = IsDragged();
  ScrollView::OnEndDrag(pointer);
  if (!isSwiped) return;
  Swiped.Raise();
  StopMovement();

  const Node& area = Owner();
  const float way = area.ToLocal(pointer.Position).X - area.ToLocal(pointer.PressPosition).X;
  int next = ClosestBanner();
  // Also a short swipe turns the row by one.
  if (next == LastBanner() && way != 0) next += way < 0 ? 1 : -1;
  ScrollTo(next, true);
}

void BannerScroller::InterruptDragging() {
  if (!IsDragged()) return;
  OnDisable();  // lets go of the finger
  ScrollTo(LastBanner(), true);
}

bool BannerScroller::OnWheel(engine::Vec2 notches) {
  if (!ScrollView::OnWheel(notches)) return false;
  constexpr float restSeconds = 0.15f;
  _movement.Kill();
  _movement = engine::Tween::Call(this, restSeconds, [this] { ScrollTo(ClosestBanner(), true); });
  return true;
}

void BannerScroller::ForgetRun() {
  _lastPlace = 0;
  _seenPlaces.clear();
}

}  // namespace menus
