/*
 * Copies small bitmaps into shared pages and remembers by key where each lies. Add looks for room,
 * copies the pixels and notes the changed area; Find only looks up, and both stamp the entry with
 * the number of the current picture. That stamp decides what may go when room is short, so
 * BeginPicture has to be called for each picture, or nothing ages. Pages are held by pointer and
 * entries stay put in their map, so pointers to either hold until the thing itself is erased.
 */
#include "engine/draw/canvas/atlas.h"

#include <algorithm>
#include <utility>

#include "engine/draw/canvas/fingerprint.h"

namespace engine {
namespace {

// Around each picture, so that there are two pixels between neighbours and none bleeds into the
// other where it is turned or scaled.
constexpr int Border = 1;

// Writes a frame of Border pixels round the picture too, so the caller must have reserved it.
// Clear pixels are written out as well, since room that was given back still holds its old ones.
void CopyWithBorder(const Bitmap& from, Bitmap& to, int left, int top, AtlasEdge edge) {
  for (int y = -Border; y < from.Height + Border; ++y) {
    Pixel* target = &to.At(left, top + y);
    if (edge == AtlasEdge::Clear && (y < 0 || y >= from.Height)) {
      std::fill_n(target - Border, from.Width + 2 * Border, Pixel());
      continue;
    }
    const Pixel* source = &from.At(0, std::clamp(y, 0, from.Height - 1));
    const bool isRepeated = edge == AtlasEdge::Repeated;
    std::copy_n(source, from.Width, target);
    std::fill_n(target - Border, Border, isRepeated ? source[0] : Pixel());
    std::fill_n(target + from.Width, Border, isRepeated ? source[from.Width - 1] : Pixel());
  }
}

}  // namespace

// Once 512 areas have gathered, one that covers the whole image takes their place, so the list
// stays bounded.
void AtlasPage::NoteChange(const PixelArea& area) {
  constexpr std::size_t Most = 512;  // nobody may be there to take them over
  if (Changed.size() >= Most)
    Changed = {{0, 0, Image.Width, Image.Height}};
  else
    Changed.push_back(area);
}

std::size_t Atlas::KeyHash::operator()(const AtlasKey& key) const {
  Fingerprint print;
  print.Add(key.What);
  for (const std::int32_t measure : key.Measures) print.Add(std::uint32_t(measure));
  return print.Value;
}

Atlas::Atlas() { AddPage(); }
Atlas::~Atlas() = default;

const AtlasPlace* Atlas::Find(const AtlasKey& key) {
  const auto found = _entries.find(key);
  if (found == _entries.end()) return nullptr;
  Use(found->second);
  return &found->second.Place;
}

void Atlas::Use(Entry& entry) {
  entry.LastUse = _picture;
  if (_isNoting) _uses.push_back(&entry);
}

// The range counts in uses of the picture before, as UseCount gave them then. Compare LossCount
// first: Forget(1) also erases entries of that picture, and their pointers here would lead
// nowhere.
void Atlas::UseAgain(int from, int to) {
  for (int i = from; i < to; ++i) Use(*_usesBefore[i]);
}

AtlasPlace& Atlas::Add(const AtlasKey& key, const Bitmap& bitmap, AtlasEdge edge) {
  AtlasPlace place{&FirstPage(), 0, 0, 0, 0};
  // Nothing to see is still something to remember.
  if (bitmap.Width > 0 && bitmap.Height > 0) {
    const bool isLarge = std::max(bitmap.Width, bitmap.Height) > LargestShared;
    place =
        isLarge ? OwnPageFor(bitmap.Width, bitmap.Height) : PlaceFor(bitmap.Width, bitmap.Height);
    CopyWithBorder(bitmap, place.Page->Image, place.X, place.Y, edge);
    place.Page->NoteChange(
        {place.X - Border, place.Y - Border, place.Width + 2 * Border, place.Height + 2 * Border});
  }
  Entry& entry = _entries.insert_or_assign(key, Entry{place, _picture}).first->second;
  Use(entry);
  // Can be changed by the caller, since Left, Top and Parts are still at their defaults here.
  return entry.Place;
}

void Atlas::BeginPicture() {
  ++_picture;
  // Swapped, not copied: the older list is emptied and its memory serves for the new picture.
  _usesBefore.swap(_uses);
  _uses.clear();
  _isNoting = true;
  DropLargePictures();
}

// Room -----------------------------------------------------------------------------------------

AtlasPlace Atlas::PlaceFor(int width, int height) {
  if (const auto place = TakeOnAnyPage(width, height)) return *place;
  // Sizes that were passed through in an animation, or while the window was stretched, are
  // forgotten before any page grows for them, and the more so the larger the page is.
  constexpr long Long = 300, Short = 2;
  Forget(Long);
  if (const auto place = TakeOnAnyPage(width, height)) return *place;
  for (const auto& [largest, patience] : {std::pair{UsualPage, Short}, {LargestPage, 1}}) {
    while (GrowAnyPage(largest))
      if (const auto place = TakeOnAnyPage(width, height)) return *place;
    for (long unusedFor = Long / 2; unusedFor >= patience; unusedFor /= 2) {
      Forget(unusedFor);
      if (const auto place = TakeOnAnyPage(width, height)) return *place;
    }
  }
  AddPage();
  return PlaceFor(width, height);
}

std::optional<AtlasPlace> Atlas::TakeOnAnyPage(int width, int height) {
  for (OwnedPage& page : _pages) {
    if (!page.Packer) continue;
    if (const auto spot = page.Packer->Take(width + 2 * Border, height + 2 * Border))
      return AtlasPlace{page.Page.get(), spot->X + Border, spot->Y + Border, width, height};
  }
  return std::nullopt;
}

// Doubles the shorter side, the height first: 1024 x 1024, 1024 x 2048, 2048 x 2048. Old pixels
// keep their coordinates and the page its address, so places given out before remain right.
bool Atlas::GrowAnyPage(int largest) {
  for (OwnedPage& page : _pages) {
    if (!page.Packer) continue;
    const Bitmap& old = page.Page->Image;
    const bool isTaller = old.Height <= old.Width;
    if ((isTaller ? old.Height : old.Width) >= largest) continue;
    Bitmap larger(isTaller ? old.Width : old.Width * 2, isTaller ? old.Height * 2 : old.Height);
    for (int y = 0; y < old.Height; ++y) std::copy_n(&old.At(0, y), old.Width, &larger.At(0, y));
    page.Page->Image = std::move(larger);
    page.Packer->Grow(page.Page->Image.Width, page.Page->Image.Height);
    return true;
  }
  return false;
}

AtlasPage& Atlas::MakePage(int width, int height, std::optional<ShelfPacker> packer) {
  auto page = std::make_unique<AtlasPage>();
  page->Image = Bitmap(width, height);
  _pages.push_back({std::move(page), std::move(packer)});
  return *_pages.back().Page;
}

AtlasPlace Atlas::OwnPageFor(int width, int height) {
  AtlasPage& page = MakePage(width + 2 * Border, height + 2 * Border, std::nullopt);
  return {&page, Border, Border, width, height};
}

void Atlas::AddPage() {
  ShelfPacker packer(SmallestPage, SmallestPage);
  constexpr int WhiteSide = 4;
  // Taken before the packer is moved into the page. No entry names this spot, so it is not freed.
  // White is one number for both directions, which needs the spot to be at the upper left corner.
  const auto spot = packer.Take(WhiteSide, WhiteSide);
  AtlasPage& page = MakePage(SmallestPage, SmallestPage, std::move(packer));
  for (int y = 0; y < WhiteSide; ++y)
    std::fill_n(&page.Image.At(spot->X, spot->Y + y), WhiteSide, Pixel::Covered(255));
  page.White = WhiteSide / 2;
}

// Pictures with a page of their own are left to DropLargePictures, and empty ones have no room to
// give back. The packer knows a spot by its outer corner, hence the Border taken off again.
void Atlas::Forget(long unusedFor) {
  _lossCount += std::erase_if(_entries, [&](const auto& item) {
    const auto& [place, lastUse] = item.second;
    if (_picture - lastUse < unusedFor) return false;
    if (place.Width == 0) return true;
    OwnedPage& page = *std::ranges::find(_pages, place.Page, &OwnedPage::Get);
    if (!page.Packer) return false;
    page.Packer->Free({place.X - Border, place.Y - Border});
    ++page.Page->Version;
    return true;
  });
}

// A few of them may stay for longer: what scrolls out of sight comes back.
void Atlas::DropLargePictures() {
  constexpr std::size_t Few = 4'000'000;  // pixels
  std::size_t pixels = 0;
  for (const OwnedPage& page : _pages)
    if (!page.Packer) pixels += page.Page->Image.Pixels.size();
  const long patience = pixels > Few ? 10 : 300;  // pictures
  // Backwards, so that erasing a page does not shift those still to come. Entry and page must go
  // together, as the search below counts on finding an entry for each such page.
  for (std::size_t i = _pages.size(); i-- > 0;) {
    if (_pages[i].Packer) continue;
    const auto entry = std::ranges::find_if(
        _entries, [&](const auto& item) { return item.second.Place.Page == _pages[i].Get(); });
    if (_picture - entry->second.LastUse < patience) continue;
    _entries.erase(entry);
    ++_lossCount;
    _pages.erase(_pages.begin() + i);
  }
}

}  // namespace engine
