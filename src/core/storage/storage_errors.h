#pragma once
#include <stdexcept>

namespace core {

// What is nested more deeply is refused, long before it fills the stack.
constexpr int DeepestLevel = 64;

// Stored bytes that are damaged or cut short, or a value that the format has no form for.
class SerializationError : public std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Stored bytes that are sound, but hold a value of another type than the one asked for.
class WrongTypeError : public std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A text that does not read as the value asked for.
class FormatError : public std::runtime_error {
  using std::runtime_error::runtime_error;
};

}  // namespace core
