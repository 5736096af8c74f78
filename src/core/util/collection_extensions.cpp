/*
 * Draws random indexes from a generator that each thread seeds once for itself.
 */
#include "core/util/collection_extensions.h"

#include <random>

namespace core {

std::size_t RandomIndex(std::size_t count) {
  thread_local std::mt19937 generator(std::random_device{}());
  // The count must be above 0, since 0 - 1 wraps round to the largest size_t.
  return std::uniform_int_distribution<std::size_t>(0, count - 1)(generator);
}

}  // namespace core
