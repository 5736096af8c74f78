/*
 * Pins down how the serializer treats text, raw bytes, damaged streams and null pointers.
 */
#include "core/storage/binary_serializer.h"

#include <gtest/gtest.h>

#include "core/storage/storage_errors.h"

namespace {

struct Base {
  virtual ~Base() = default;
  using Described = engine::Fields<>;
};
// Inherits the description of Base but has none of its own, and serializing it through a Base
// pointer must give nothing.
struct Unregistered : Base {};

const core::BinarySerializer Serializer;

TEST(BinarySerializer, TextsTravelAsUtf8) {
  EXPECT_EQ(Serializer.Serialize(std::string("abc")), (engine::Bytes{0x61, 0x62, 0x63}));
  // The leading byte order mark stays, while the lone 0xFF becomes U+FFFD.
  EXPECT_EQ(Serializer.Deserialize<std::string>(engine::Bytes{0xEF, 0xBB, 0xBF, 'a', 0xFF, 'b'}),
            "\xEF\xBB\xBF"
            "a\xEF\xBF\xBD"
            "b");
  // No bytes are a sound empty text, so the default counts only for nullopt.
  EXPECT_EQ(Serializer.Deserialize<std::string>(engine::Bytes(), "default"), "");
  EXPECT_EQ(Serializer.Deserialize<std::string>(std::nullopt, "default"), "default");
}

TEST(BinarySerializer, BytesComeBackAsTheyStand) {
  const auto stream = Serializer.Serialize(engine::Bytes{1, 2});
  ASSERT_TRUE(stream);
  EXPECT_EQ(Serializer.Deserialize<engine::Bytes>(*stream), *stream);
}

TEST(BinarySerializer, DamageGivesTheDefaultAndAnotherTypeAnError) {
  EXPECT_EQ(Serializer.Deserialize(engine::Bytes(), 5), 5);
  EXPECT_EQ(Serializer.Deserialize(engine::Bytes{0, 1, 2}, 5), 5);
  EXPECT_THROW(Serializer.Deserialize(Serializer.Serialize(true), 5), core::WrongTypeError);
  EXPECT_FALSE(Serializer.Serialize(std::unique_ptr<Base>(new Unregistered)));

  // A null pointer is a stored value: reading it gives null and not the default object.
  const auto null = Serializer.Serialize(std::unique_ptr<Base>());
  EXPECT_FALSE(Serializer.Deserialize(null, std::make_unique<Base>()));
}

}  // namespace
