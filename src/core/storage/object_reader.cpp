#include "core/storage/object_reader.h"

#include <bit>
#include <cstring>

#include "core/storage/object_graph.h"
#include "core/storage/storage_errors.h"

namespace core {
namespace {

using engine::FieldInfo;
using engine::Kind;
using engine::TypeInfo;

constexpr int DeepestLevel = 64;
constexpr std::int64_t LastTick = 3'155'378'976'000'000'000;  // the end of the year 9999

// "Sudoku.Game.Outer+Inner" -> "Inner"
std::string_view LastPart(std::string_view name) {
  return name.substr(name.find_last_of(".+") + 1);
}

// The field behind a property is stored as "<EditEnabled>k__BackingField".
bool IsFieldName(std::string_view stored, std::string_view field) {
  constexpr std::string_view ending = ">k__BackingField";
  if (stored.starts_with('<') && stored.ends_with(ending))
    stored = stored.substr(1, stored.size() - ending.size() - 1);
  return stored == field;
}

class Reader {
 public:
  Reader(const engine::Bytes& stream, const TypeBinder& binder)
      : _graph(stream), _binder(binder), _allowance(LeastAllowance + 64 * stream.size()) {}

  void Read(void* value, const TypeInfo& type) {
    const StoredValue root = _graph.Root();
    if (type.Kind == Kind::Enumeration) CheckEnumeration(root, type);
    if (root.Is == StoredValue::Form::Null && type.Kind == Kind::Record) Refuse("null", type);
    Read(root, value, type);
    for (const auto& [record, kind] : _finished) kind->OnDeserialized(record);
  }

 private:
  // Small streams can refer to one big object many times. What is built may take so much memory,
  // and 64 times the size of the stream.
  static constexpr std::size_t LeastAllowance = 1 << 20;

  void Spend(std::size_t bytes) {
    if (bytes > _allowance) throw SerializationError("The stream repeats its objects too often");
    _allowance -= bytes;
  }
  [[noreturn]] static void Refuse(std::string_view stored, const TypeInfo& type) {
    throw WrongTypeError("The stream holds " + std::string(stored) + " where a " +
                         std::string(type.Name) + " is expected");
  }
  static void CheckEnumeration(const StoredValue&, const TypeInfo&) {}

  void Read(const StoredValue& stored, void* value, const TypeInfo& type) {
    if (type.Kind == Kind::Reference) return;
    if (stored.Is == StoredValue::Form::Null) return Clear(value, type);
    if (type.Kind == Kind::Optional)
      return Read(stored, type.Optional->Make(value), type.Element());
    if (stored.Is == StoredValue::Form::Primitive) return ReadNumber(stored, value, type);
    ReadObject(_graph.At(stored), value, type);
  }

  const ObjectGraph _graph;
  const TypeBinder& _binder;
  std::size_t _allowance;
  int _level = 0;
  std::vector<std::pair<void*, const TypeInfo*>> _finished;
  std::unordered_map<const StoredObject*, std::pair<std::shared_ptr<void>, const TypeInfo*>>
      _shared;
};

}  // namespace
}  // namespace core
