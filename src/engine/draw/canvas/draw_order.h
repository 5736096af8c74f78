#pragma once
#include <vector>

namespace engine {

struct AtlasPage;

// Triangles that are drawn in one go, since they share a page.
struct DrawBatch {
  AtlasPage* Page;
  int FirstIndex;
  int IndexCount;
};

// Keeps track of what is to be drawn when, while triangles come in as the tree is walked.
class DrawOrder {
 public:
  void Begin();

  // What comes from now on has this order within the present scope, or within the whole picture.
  void PushOrder(int order, bool isGlobal);
  // What comes from now on is sorted by itself, and stands as one thing where the scope began.
  void PushScope();
  void Pop();
  std::size_t Depth() const { return _places.size(); }

  // The page of the triangles that come next; `index` is where they begin.
  void Use(AtlasPage* page, int index) {
    if (page == _page && !_isPlaceNew) return;
    StartPiece(page, index);
  }
  AtlasPage* Page() const { return _page; }

  // Pages and orders that were begun so far, and whether since then, and since this index, nothing
  // but one page was used, in the present order.
  int PieceCount() const { return int(_items.size()); }
  bool IsPlainSince(int pieceCount, int index) const;

  // Puts the indices in order and returns what to draw.
  std::vector<DrawBatch> Finish(std::vector<int>& indices);

 private:
  struct Place {
    int Scope;
    int Order;
    bool operator==(const Place&) const = default;
  };
  // Triangles, or a scope: what stands in another scope.
  struct Item {
    Place Where;
    int Scope;  // -1 for triangles
    DrawBatch Batch;
  };

  void StartPiece(AtlasPage* page, int index);
  void MoveTo(Place place);
  void Collect(const std::vector<std::vector<Item>>& scopes, int scope,
               std::vector<Item>& sorted) const;

  std::vector<Place> _places;  // the present one last
  std::vector<Item> _items;
  int _scopeCount = 1;
  AtlasPage* _page = nullptr;
  bool _isPlaceNew = true;
  bool _isSorted = true;  // as long as everything is drawn as it comes
};

}  // namespace engine
