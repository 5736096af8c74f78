#pragma once
#include <algorithm>
#include <optional>

#include "core/storage/lumo_serializer.h"
#include "engine/base/log.h"
#include "engine/base/type_info.h"

// Reads and writes families of records, a root and those in it, in the format of LumoSerializer.
//
//   struct Stars {
//     int Id = 0;
//     std::uint8_t Count = 0;
//     using Serialized = core::LumoSerializerClass<2, core::LumoSerializerField<1, &Stars::Id>,
//                                                  core::LumoSerializerField<2, &Stars::Count>>;
//   };
//   struct Progress {
//     Stars Last;
//     std::map<std::int16_t, int> Levels;
//     using Serialized = core::LumoSerializerContainer<
//         1, 1, 1, core::LumoSerializerField<1, &Progress::Last>,
//         core::LumoSerializerField<2, &Progress::Levels>>;
//   };
//   using ProgressGeneratedContainer = core::GeneratedContainer<Progress>;
//
// Fields are whole numbers of 8 (without sign), 16 and 32 bits, maps, and other such records,
// stored in the order of the list. The number of a class or a field is never given to another one.

namespace core {

template <std::uint8_t FieldIndex, auto Member>
struct LumoSerializerField {
  static constexpr std::uint8_t Index = FieldIndex;
  static auto& In(auto& record) { return record.*Member; }
};

template <std::uint8_t ClassId, class... Fields>
struct LumoSerializerClass {
  static constexpr std::uint8_t Id = ClassId;
  static constexpr std::uint8_t FieldCount = sizeof...(Fields);
  static void ForEachField(auto visit) { (visit(Fields()), ...); }
};

template <std::uint16_t ContainerId, std::uint8_t ClassId, std::uint16_t ContainerVersion,
          class... Fields>
struct LumoSerializerContainer : LumoSerializerClass<ClassId, Fields...> {
  static constexpr std::uint16_t Container = ContainerId;
  static constexpr std::uint16_t Version = ContainerVersion;
};

template <class Root>
class GeneratedContainer {
 public:
  static engine::Bytes SerializeContainer(const Root& root);

  // Fields that the bytes lack keep their defaults, unknown ones are skipped. Nothing when the
  // bytes do not describe a Root; throws SerializationError when they are damaged.
  static std::optional<Root> DeserializeContainer(const engine::Bytes& bytes);

  // The same, but damage goes to the log, and with it to the crash reports.
  static std::optional<Root> DeserializeContainerSafe(const engine::Bytes& bytes);
};

// How it is done ---------------------------------------------------------------------------------

namespace serialized {

constexpr std::uint8_t FormatVersion = 1;
constexpr std::uint8_t ContentMarker = 1;
constexpr std::size_t HeaderSize = 19;

template <class T>
concept IsRecord = requires(T record) {
  T::Serialized::Id;
};
template <class T>
concept IsMap = requires(T map) {
  map.begin()->second;
};

// The number of entries that are written: the format counts in 16 bits.
template <IsMap Map>
std::uint16_t EntryCount(const Map& map) {
  return static_cast<std::uint16_t>(map.size());
}

template <std::integral Number>
constexpr SerializedType TypeOfNumber() {
  constexpr bool isSigned = std::is_signed_v<Number>;
  static_assert(sizeof(Number) == 4 || sizeof(Number) == 2 || (sizeof(Number) == 1 && !isSigned));
  if (sizeof(Number) == 1) return SerializedType::Byte;
  if (sizeof(Number) == 2) return isSigned ? SerializedType::Short : SerializedType::UShort;
  return isSigned ? SerializedType::Int : SerializedType::UInt;
}

template <class T>
void DescribeType(engine::Bytes& bytes) {
  if constexpr (IsRecord<T>) {
    bytes.push_back(T::Serialized::Id);
  } else if constexpr (IsMap<T>) {
    bytes.push_back(static_cast<std::uint8_t>(SerializedType::Dictionary));
    DescribeType<typename T::key_type>(bytes);
    DescribeType<typename T::mapped_type>(bytes);
  } else {
    bytes.push_back(static_cast<std::uint8_t>(TypeOfNumber<T>()));
  }
}

// The class, then those of the records in it, each once.
template <IsRecord Record>
void DescribeClasses(engine::Bytes& bytes, std::vector<std::uint8_t>& described) {
  using Serialized = typename Record::Serialized;
  if (std::ranges::count(described, Serialized::Id)) return;
  described.push_back(Serialized::Id);
  bytes.push_back(Serialized::Id);
  bytes.push_back(Serialized::FieldCount);
  Record record;
  Serialized::ForEachField([&](auto field) {
    bytes.push_back(field.Index);
    DescribeType<std::remove_cvref_t<decltype(field.In(record))>>(bytes);
  });
  Serialized::ForEachField([&](auto field) {
    using Type = std::remove_cvref_t<decltype(field.In(record))>;
    if constexpr (IsRecord<Type>) DescribeClasses<Type>(bytes, described);
  });
}

template <class T>
void Write(engine::Bytes& bytes, const T& value) {
  if constexpr (IsRecord<T>) {
    T::Serialized::ForEachField([&](auto field) { Write(bytes, field.In(value)); });
  } else if constexpr (IsMap<T>) {
    std::uint16_t left = EntryCount(value);
    LumoSerializer::Serialize(bytes, left);
    for (auto entry = value.begin(); left > 0; ++entry, --left) {
      Write(bytes, entry->first);
      Write(bytes, entry->second);
    }
  } else {
    LumoSerializer::Serialize(bytes, value);
  }
}

template <class T>
void Read(SerializerInput& input, const SerializationDescription& description, T& value) {
  if constexpr (IsRecord<T>) {
    const auto* type = description.GetClass(T::Serialized::Id);
    if (!type) return;
    for (const auto& described : type->Fields) {
      bool isKnown = false;
      T::Serialized::ForEachField([&](auto field) {
        if (isKnown || field.Index != described.Index) return;
        isKnown = true;
        Read(input, description, field.In(value));
      });
      if (!isKnown) LumoSerializer::SkipData(input, description, described);
    }
  } else if constexpr (IsMap<T>) {
    value.clear();
    for (int left = LumoSerializer::Deserialize<std::uint16_t>(input); left > 0; --left) {
      typename T::key_type key{};
      Read(input, description, key);
      Read(input, description, value[key]);
    }
  } else {
    value = LumoSerializer::Deserialize<T>(input);
  }
}

}  // namespace serialized

template <class Root>
engine::Bytes GeneratedContainer<Root>::SerializeContainer(const Root& root) {
  engine::Bytes description;
  std::vector<std::uint8_t> described;
  serialized::DescribeClasses<Root>(description, described);
  engine::Bytes content;
  serialized::Write(content, root);

  SerializationHeader header;
  header.PayloadType = Root::Serialized::Container;
  header.PayloadVersion = Root::Serialized::Version;
  header.DescriptionPointer = serialized::HeaderSize;
  header.DescriptionLength = static_cast<std::uint16_t>(description.size());
  header.ContentPointer = header.DescriptionPointer + header.DescriptionLength;
  header.ContentLength = static_cast<std::uint32_t>(content.size());

  engine::Bytes bytes;
  bytes.reserve(header.ContentPointer + 1 + content.size());
  bytes.push_back(serialized::FormatVersion);
  LumoSerializer::SerializeHeader(bytes, header);
  bytes.insert(bytes.end(), description.begin(), description.end());
  bytes.push_back(serialized::ContentMarker);
  bytes.insert(bytes.end(), content.begin(), content.end());
  return bytes;
}

template <class Root>
std::optional<Root> GeneratedContainer<Root>::DeserializeContainer(const engine::Bytes& bytes) {
  SerializerInput input(bytes);
  const auto version = LumoSerializer::Deserialize<std::uint8_t>(input);
  if (version != serialized::FormatVersion)
    throw SerializationError("[Serializer] Required version not equal to supported. required " +
                             std::to_string(version));
  const SerializationHeader header = LumoSerializer::DeserializeHeader(input);
  const auto description = LumoSerializer::DeserializeDescription(input, header.DescriptionLength);
  const auto marker = LumoSerializer::Deserialize<std::uint8_t>(input);
  if (marker != serialized::ContentMarker)
    throw SerializationError(std::string(engine::detail::NameOnly<Root>().Name) +
                             "GeneratedContainer. DeserializeContent. wrong marker. has: " +
                             std::to_string(marker) + ", wait: 1");
  if (!description.GetClass(Root::Serialized::Id)) return std::nullopt;
  Root root;
  serialized::Read(input, description, root);
  return root;
}

template <class Root>
std::optional<Root> GeneratedContainer<Root>::DeserializeContainerSafe(const engine::Bytes& bytes) {
  std::optional<Root> root;
  engine::Guard("LumoSerializer", [&] { root = DeserializeContainer(bytes); });
  return root;
}

}  // namespace core
