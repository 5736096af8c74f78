#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/draw/canvas/bitmap.h"
#include "engine/draw/canvas/shelf_packer.h"

namespace engine {

// Names a small picture: what it shows, and the measures it was made for.
struct AtlasKey {
  std::uint64_t What = 0;
  std::array<std::int32_t, 4> Measures{};
  bool operator==(const AtlasKey&) const = default;
};

// A large picture that holds many small ones, and becomes one texture.
struct AtlasPage {
  const int Id = ++lastId;  // never used twice
  Bitmap Image;
  // So far from the left and from the top all is white, for whatever has no picture; -1: nowhere.
  int White = -1;

  std::vector<PixelArea> Changed;  // since the texture was last brought up to date
  // Counts how often room was taken back: from then on something else may lie in the same place.
  int Version = 0;

  void NoteChange(const PixelArea& area);

 private:
  static inline int lastId = 0;
};

// Where a small picture lies.
struct AtlasPlace {
  AtlasPage* Page;
  int X, Y, Width, Height;  // no width: there is nothing to see
  int Left = 0, Top = 0;    // where it stands from its point, where it has one: letters do
  // The parts of it that are to be seen, where most of it is clear; else none.
  std::vector<PixelArea> Parts = {};
};

// What is around a small picture: itself, for pictures that end at a straight edge; or nothing, for
// shapes that end by themselves.
enum class AtlasEdge { Repeated, Clear };

// Holds all small pictures that are drawn, each made once for the size at which it appears. When it
// is full, those not seen for longest go first.
class Atlas {
 public:
  Atlas();
  ~Atlas();

  // Null when it was not added yet, or had to go. Places are good until the next picture begins.
  const AtlasPlace* Find(const AtlasKey& key);
  AtlasPlace& Add(const AtlasKey& key, const Bitmap& bitmap, AtlasEdge edge = AtlasEdge::Repeated);

  // From here on nothing is needed any more but what is found or added again, until its end.
  void BeginPicture();
  void EndPicture() { _isNoting = false; }

  // How often something was found or added in this picture. What was between two such moments of
  // the picture before can be called for again as a whole, unless anything was lost since.
  int UseCount() const { return int(_uses.size()); }
  void UseAgain(int from, int to);
  int LossCount() const { return _lossCount; }

  AtlasPage& FirstPage() { return *_pages.front().Page; }
  int PageCount() const { return int(_pages.size()); }

  static constexpr int SmallestPage = 1024, UsualPage = 2048, LargestPage = 4096;
  static constexpr int LargestShared = 1000;  // larger pictures have a page of their own

 private:
  struct KeyHash {
    std::size_t operator()(const AtlasKey& key) const;
  };
  struct Entry {
    AtlasPlace Place;
    long LastUse;
  };
  struct OwnedPage {
    std::unique_ptr<AtlasPage> Page;
    std::optional<ShelfPacker> Packer;  // none for the page of a single picture
    AtlasPage* Get() const { return Page.get(); }
  };

  void Use(Entry& entry);
  AtlasPlace PlaceFor(int width, int height);
  AtlasPlace OwnPageFor(int width, int height);
  AtlasPage& MakePage(int width, int height, std::optional<ShelfPacker> packer);
  std::optional<AtlasPlace> TakeOnAnyPage(int width, int height);
  bool GrowAnyPage(int largest);
  void AddPage();
  void Forget(long unusedFor);
  void DropLargePictures();

  std::vector<OwnedPage> _pages;
  std::unordered_map<AtlasKey, Entry, KeyHash> _entries;
  long _picture = 0;
  std::vector<Entry*> _uses, _usesBefore;  // in this picture, and in the one before
  bool _isNoting = false;
  int _lossCount = 0;
};

}  // namespace engine
