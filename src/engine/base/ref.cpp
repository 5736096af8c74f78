/*
 * Words the error for using an empty Ref, telling one whose object is gone from one never set.
 */
#include "engine/base/ref.h"

#include <stdexcept>

#include "engine/base/type_info.h"

namespace engine {

void AnyRef::ThrowEmpty(const std::type_info& type) const {
  throw std::logic_error("a Ref<" + ShortName(type) + "> was used " +
                         (IsLost() ? "after its object was gone" : "before it was set"));
}

}  // namespace engine
