#pragma once
#include <vector>

#include "engine/scene/node.h"

namespace stats {

// A row for each value. Those that are missing are made; those of a longer list before are switched
// off, and wait.
template <class Row, class Value>
void FillRows(std::vector<Row*>& rows, const std::vector<Value>& values, auto make, auto fill) {
  while (rows.size() < values.size()) rows.push_back(make());
  for (std::size_t i = 0; i < rows.size(); ++i) {
    rows[i]->Owner().SetActive(i < values.size());
    if (i < values.size()) fill(*rows[i], values[i]);
  }
}

}  // namespace stats
