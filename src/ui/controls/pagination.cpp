/*
 * Keeps one toggle for each page, makes more when the number grows and hides those left over, so
 * that they can serve again.
 */
#include "ui/controls/pagination.h"

#include "engine/base/log.h"

namespace ui {

void Pagination::Initialize(int pagesCount, int initialPage) {
  Owner().SetActive(pagesCount > 1);
  // The count starts at -1, so the first call always goes on, even with 0 pages.
  if (std::exchange(_pagesCount, pagesCount) == pagesCount) return;
  while (static_cast<int>(_circles.size()) < pagesCount) AddCircle();
  for (int i = 0; i < static_cast<int>(_circles.size()); ++i)
    _circles[i]->Owner().SetActive(i < pagesCount);
  if (pagesCount > 0) SetIndex(initialPage);
}

void Pagination::AddCircle() {
  const int place = static_cast<int>(_circles.size());
  _circles.push_back(&_circleTemplate.Make<engine::Toggle>(&Owner()));
  _circles.back()->Changed.Add(this, [this, place](bool isOn) {
    // Changed also comes from the dot that goes off; only the new one counts.
    if (!isOn) return;
    _index = place;
    IndexChangedByClick.Raise(place);
  });
}

void Pagination::SetIndex(int index) {
  if (_pagesCount <= 0) return engine::LogWarning("Not initialized!");
  if (index >= _pagesCount) engine::LogWarning("Value greater than pages count!");
  // With 4 pages, 7 becomes 3. A negative index is not clamped and makes at() throw.
  _index = std::min(index, _pagesCount - 1);
  _circles.at(_index)->SetOn(true);
}

}  // namespace ui
