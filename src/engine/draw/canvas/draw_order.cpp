/*
 * Collects runs of triangle indices, sorts them by order within nested scopes and joins them into
 * batches by page. Pushes and pops only change the present place; a run starts when Use meets
 * another page or a changed place. Finish then measures the runs, sorts them where needed and
 * rewrites the caller's indices to match.
 */
#include "engine/draw/canvas/draw_order.h"

#include <algorithm>

namespace engine {

void DrawOrder::Begin() {
  _places = {{0, 0}};
  _items.clear();
  _scopeCount = 1;
  _page = nullptr;
  _isPlaceNew = true;
  _isSorted = true;
}

void DrawOrder::PushOrder(int order, bool isGlobal) {
  const Place place{isGlobal ? 0 : _places.back().Scope, order};
  // One push to a different place is enough to make Finish sort. A scope alone is not, since its
  // contents already lie where it began.
  _isSorted &= place == _places.back();
  MoveTo(place);
}

void DrawOrder::PushScope() {
  const Place outer = _places.back();
  const int scope = _scopeCount++;
  // The scope's number is higher than that of the scope it stands in, so the recursion in Collect
  // comes to an end.
  _items.push_back({outer, scope, {}});
  MoveTo({scope, 0});
}

void DrawOrder::MoveTo(Place place) {
  _isPlaceNew |= place != _places.back();
  _places.push_back(place);
}

void DrawOrder::Pop() {
  const Place left = _places.back();
  _places.pop_back();
  // Stays set even if a later push leads back to the old place. The surplus piece this may start
  // is joined again in Finish.
  _isPlaceNew |= left != _places.back();
}

void DrawOrder::StartPiece(AtlasPage* page, int index) {
  _page = page;
  _isPlaceNew = false;
  _items.push_back({_places.back(), -1, {page, index, 0}});
}

bool DrawOrder::IsPlainSince(int pieceCount, int index) const {
  if (PieceCount() == pieceCount) return true;
  const Item& last = _items.back();
  return PieceCount() == pieceCount + 1 && last.Scope < 0 && last.Where == _places.back() &&
         last.Batch.FirstIndex == index;
}

std::vector<DrawBatch> DrawOrder::Finish(std::vector<int>& indices) {
  // Step 1: every piece ends where the next one begins.
  int end = int(indices.size());
  // Backwards, as each end is the next start: pieces from 0, 6 and 12 of 18 indices get 6 each.
  for (std::size_t i = _items.size(); i-- > 0;) {
    DrawBatch& batch = _items[i].Batch;
    if (_items[i].Scope >= 0) continue;
    batch.IndexCount = end - batch.FirstIndex;
    end = batch.FirstIndex;
  }

  // Step 2: sort, unless all of it came in order.
  if (!_isSorted) {
    std::vector<std::vector<Item>> scopes{std::size_t(_scopeCount)};
    for (const Item& item : _items) scopes[item.Where.Scope].push_back(item);
    // Stable, so that equal orders keep the sequence in which they came. With orders 0, 1, 0 those
    // pieces end up as first, third, second.
    for (auto& items : scopes)
      std::ranges::stable_sort(items, {}, [](const Item& item) { return item.Where.Order; });
    std::vector<Item> sorted;
    Collect(scopes, 0, sorted);
    std::vector<int> moved;
    moved.reserve(indices.size());
    for (Item& item : sorted) {
      const auto first = indices.begin() + item.Batch.FirstIndex;
      item.Batch.FirstIndex = int(moved.size());
      moved.insert(moved.end(), first, first + item.Batch.IndexCount);
    }
    indices = std::move(moved);
    _items = std::move(sorted);
  }

  // Step 3: neighbours on the same page become one.
  std::vector<DrawBatch> batches;
  for (const Item& item : _items) {
    if (item.Scope >= 0 || item.Batch.IndexCount == 0) continue;
    if (!batches.empty() && batches.back().Page == item.Batch.Page)
      batches.back().IndexCount += item.Batch.IndexCount;
    else
      batches.push_back(item.Batch);
  }
  return batches;
}

void DrawOrder::Collect(const std::vector<std::vector<Item>>& scopes, int scope,
                        std::vector<Item>& sorted) const {
  for (const Item& item : scopes[scope]) {
    if (item.Scope >= 0)
      Collect(scopes, item.Scope, sorted);
    else
      sorted.push_back(item);
  }
}

}  // namespace engine
