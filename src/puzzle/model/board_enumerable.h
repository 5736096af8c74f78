#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/storage/storage_errors.h"
#include "engine/base/json.h"

namespace puzzle {

// What stands between the brackets of a JSON list. Anything but a list is an exception.
std::string_view InsideOfList(std::string_view json);
// The text of the next object there, which goes out of `rest`; empty after the last.
std::string_view TakeObject(std::string_view& rest);

// The records of a JSON list, such as the levels of a pack. They are read one at a time, so a long
// list is never in memory as a whole tree. What is damaged is an exception when its turn comes.
template <class Board>
class BoardEnumerable {
 public:
  explicit BoardEnumerable(std::string json, bool preCalculateCount = false)
      : _json(std::move(json)) {
    if (preCalculateCount) Count();
  }

  // A function that gives another record at each call, and nothing after the last. It ends with
  // this object.
  auto GetEnumerator() const {
    return [rest = InsideOfList(_json)]() mutable -> std::optional<Board> {
      const std::string_view object = TakeObject(rest);
      if (object.empty()) return std::nullopt;
      std::string error;
      auto board = engine::FromJson<Board>(object, &error);
      if (!board) throw core::FormatError(error);
      return board;
    };
  }

  int Count() {
    if (_count) return *_count;
    int count = 0;
    for (auto rest = InsideOfList(_json); !TakeObject(rest).empty();) ++count;
    return _count.emplace(count);
  }

 private:
  std::string _json;
  std::optional<int> _count;
};

}  // namespace puzzle
