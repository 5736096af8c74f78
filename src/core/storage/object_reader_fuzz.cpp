/*
 * Reads arbitrary bytes as a shared pointer to a Node, writes the result with WriteObject and
 * reads that stream once more. Both storage errors are an accepted answer to the first round and
 * end the run with 0.
 */
#include "core/storage/object_reader.h"

#include "core/storage/object_writer.h"
#include "core/storage/storage_errors.h"

// Reads any bytes as a record that has fields of every kind. What reads must write and read again.

namespace {

enum class Mode { Classic, Killer };
struct Cell {
  int X = 0;
  std::optional<Mode> Kind;
  static constexpr bool IsValue = true;
  using Described = engine::Fields<&Cell::X, &Cell::Kind>;
};
struct Node {
  virtual ~Node() = default;
  void OnDeserialized() { Name += '!'; }
  std::string Name;
  std::shared_ptr<Node> Next;
  std::unique_ptr<Node> Own;
  std::vector<std::unique_ptr<Node>> Children;
  engine::Stack<Cell> Cells;
  engine::List<std::int64_t> Numbers;
  std::deque<bool> Flags;
  std::vector<std::vector<float>> Groups;
  std::map<std::string, std::shared_ptr<Node>> ByName;
  std::array<engine::DateTime, 2> Days;
  using Described =
      engine::Fields<&Node::Name, &Node::Next, &Node::Own, &Node::Children, &Node::Cells,
                     &Node::Numbers, &Node::Flags, &Node::Groups, &Node::ByName, &Node::Days>;
};
struct Leaf : Node {
  double Name = 0;  // hides that of the node
  using Described = engine::Extends<Node, &Leaf::Name>;
};
const bool Registered = engine::Register<Node, Leaf>();

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  engine::Bytes again;
  try {
    const auto read = core::ReadObject<std::shared_ptr<Node>>(engine::Bytes(data, data + size));
    // Inside the try too, as writing may throw SerializationError, for instance for objects nested
    // beyond the writer's limit.
    again = core::WriteObject(read);
  } catch (const core::SerializationError&) {
    return 0;
  } catch (const core::WrongTypeError&) {
    return 0;
  }
  // Stands outside the try on purpose: a storage error here escapes and counts as a crash, because
  // a stream that WriteObject made has to be readable.
  core::ReadObject<std::shared_ptr<Node>>(again);
  return 0;
}
