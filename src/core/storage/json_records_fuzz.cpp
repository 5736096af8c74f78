/*
 * A libFuzzer target for EngineJsonProvider. Input refused with FormatError ends the run quietly,
 * while accepted input is written, read back and written again.
 */
#include "core/storage/json_provider.h"
#include "core/storage/storage_errors.h"
#include "engine/base/color.h"

// Reads any text as the JSON of a record that has fields of every kind. What reads must write to a
// text that reads the same.

namespace {

enum class Mode { Classic, Killer = 7 };
// The virtual destructor lets the owning pointers hold a Leaf, so derived records are tried at any
// depth of the tree.
struct Node {
  virtual ~Node() = default;
  std::string Name;
  std::unique_ptr<Node> Own;
  std::vector<std::unique_ptr<Node>> Children;
  std::map<Mode, std::optional<double>> Values;
  engine::OrderedMap<std::string, std::uint64_t> Counts;
  std::deque<bool> Flags;
  std::array<float, 2> Pair{};
  std::optional<engine::Color> Back;
  engine::DateTime Day;
  std::int8_t Small = 0;
  using Described =
      engine::Fields<&Node::Name, &Node::Own, &Node::Children, &Node::Values, &Node::Counts,
                     &Node::Flags, &Node::Pair, &Node::Back, &Node::Day, &Node::Small>;
};
struct Leaf : Node {
  Mode Kind = Mode::Classic;
  using Described = engine::Extends<Node, &Leaf::Kind>;
};
const bool Registered = engine::Register<Node, Leaf>();

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  const core::EngineJsonProvider json;
  std::unique_ptr<Node> read;
  try {
    const std::string text(data, data + size);
    read = json.FromJson<std::unique_ptr<Node>>(text);
  } catch (const core::FormatError&) {
    return 0;
  }
  const std::string text = json.ToJson(read);
  // The texts are compared because Node has no equality of its own. This second read stands
  // outside the try block, so a FormatError here also ends the process as a failure.
  if (json.ToJson(json.FromJson<std::unique_ptr<Node>>(text)) != text) __builtin_trap();
  return 0;
}
