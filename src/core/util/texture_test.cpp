/*
 * Tests the way from PVR bytes to pixels, and once the whole way from pixels to a file and back.
 * Most tests take a plain header from Header, join it to block data with WritePvr, and read the
 * result through PVRImage and LoadIntoTexture. What comes out is held against check sums, colours
 * known beforehand, or the error text. Each test builds its own data, so their order doesn't
 * matter.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include <random>

#include "core/util/texture_decoder.h"
#include "core/util/texture_encoder.h"
#include "engine/base/type_info.h"

namespace {

using core::LoadIntoTexture;
using core::PixelFormat;
using core::Pixels;
using core::PVRHeader;
using core::PVRImage;

// One level, one face and one surface, so that a test has to change only the field it is about.
PVRHeader Header(PixelFormat format, std::uint32_t width, std::uint32_t height) {
  return {.Version = PVRHeader::HeaderVersion,
          .PixelFormat = static_cast<std::uint32_t>(format),
          .Height = height,
          .Width = width,
          .Depth = 1,
          .NumSurfaces = 1,
          .NumFaces = 1,
          .MipMapCount = 1};
}

// The standard fixes the sequence of mt19937 for a given seed, so the bytes, and the check sums
// made from them, are the same on every platform. Each byte is the lowest eight bits of one draw.
engine::Bytes RandomBytes(unsigned seed, std::size_t count) {
  std::mt19937 random(seed);
  engine::Bytes bytes(count);
  for (std::uint8_t& byte : bytes) byte = static_cast<std::uint8_t>(random());
  return bytes;
}

// Random blocks go through every kind of block that a format has. Programs of other makers decode
// them to pictures with these check sums.
TEST(Texture, DecodesLikeOthersDo) {
  constexpr int Width = 64, Height = 32;
  const struct {
    PixelFormat Format;
    int BitsPerPixel;
    std::uint32_t CheckSum;
  } cases[] = {{PixelFormat::PVRTC_2bpp_RGBA, 2, 0x464DD55C},
               {PixelFormat::PVRTC_4bpp_RGBA, 4, 0x01861C0B},
               {PixelFormat::DXT1, 4, 0x468F2877},
               {PixelFormat::DXT3, 8, 0x8D49A33C},
               {PixelFormat::DXT5, 8, 0xC624D29D},
               {PixelFormat::BC4, 4, 0x9D524683},
               {PixelFormat::BC5, 8, 0xFF451E87},
               {PixelFormat::BC7, 8, 0x80AFD8F2},
               {PixelFormat::ETC2_RGB, 4, 0x9BD4EF4B},
               {PixelFormat::ETC2_RGBA, 8, 0x4AD00018},
               {PixelFormat::ETC2_RGB_A1, 4, 0x0851964B}};
  for (const auto& [format, bits, checkSum] : cases) {
    // The format's number is the seed, so a new number in the enum would change the data and with
    // it the check sum. At 4 bits a pixel these are 64 * 32 * 4 / 8 = 1024 bytes.
    const auto data = RandomBytes(static_cast<unsigned>(format), Width * Height * bits / 8);
    const auto pixels =
        LoadIntoTexture(PVRImage(core::WritePvr(Header(format, Width, Height), data)));
    ASSERT_TRUE(pixels) << engine::EnumName(format);
    EXPECT_EQ(crc32(0, pixels->Rgba.data(), static_cast<uInt>(pixels->Rgba.size())), checkSum)
        << engine::EnumName(format);
  }
}

// Two squares and a column that is left of a third, each of one colour.
TEST(Texture, ReadsAstcOfEverySide) {
  const std::pair<PixelFormat, int> cases[] = {
      {PixelFormat::ASTC_4x4, 4}, {PixelFormat::ASTC_5x5, 5},    {PixelFormat::ASTC_6x6, 6},
      {PixelFormat::ASTC_8x8, 8}, {PixelFormat::ASTC_10x10, 10}, {PixelFormat::ASTC_12x12, 12}};
  for (const auto& [format, side] : cases) {
    engine::Bytes data;
    // One block for each gray. Each channel has 16 bits and is written as the same byte twice: 50
    // becomes 0x3232, which is 50 * 257 and thus exactly 50 once 65535 is scaled to 255.
    for (const std::uint8_t gray : {50, 100, 150}) {
      data.insert(data.end(), {0xFC, 0xFD, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF});
      for (const std::uint8_t channel : {gray, gray, gray, std::uint8_t{200}})
        data.insert(data.end(), {channel, channel});
    }
    // One column more than two blocks, so the third block is cut after its first column. With a
    // side of 4 the picture is 9 wide.
    const int width = 2 * side + 1;
    const auto pixels = LoadIntoTexture(
        PVRImage(core::WritePvr(Header(format, static_cast<unsigned>(width), 2), data)));
    ASSERT_TRUE(pixels) << side;
    for (int x = 0; x < width; ++x) {
      // The second of the two rows, which shows that a block's colour reaches further than its
      // first row.
      const std::uint8_t* pixel = &pixels->Rgba[std::size_t{4} * (width + x)];
      // With a side of 4, x = 3 gives 50, x = 4 gives 100, and x = 8, the lone column, gives 150.
      EXPECT_EQ(pixel[0], 50 + 50 * (x / side)) << side << " at " << x;
      EXPECT_EQ(pixel[3], 200) << side;
    }
  }
}

TEST(Texture, ReadsBrightnessAndHue) {
  // Three pixels a row: the last one's neighbour lies outside.
  const engine::Bytes data{16, 128, 235, 128, 81, 90, 0, 240, 81, 90, 81, 240, 145, 54, 0, 34};
  // YUY2 keeps two pixels in four bytes: brightness, U, brightness, V. A row of three takes two
  // such groups, 8 bytes, and the second brightness of the last group belongs to no pixel.
  const auto pixels =
      LoadIntoTexture(PVRImage(core::WritePvr(Header(PixelFormat::YUY2, 3, 2), data)));
  ASSERT_TRUE(pixels);
  // The last pixel is green with a blue of 1: 1.164 * (145 - 16) - 2.017 * (128 - 54) is about
  // 0.9.
  EXPECT_EQ(pixels->Rgba, (engine::Bytes{0,   0, 0, 255, 255, 255, 255, 255, 255, 0,   0, 255,
                                         255, 0, 0, 255, 255, 0,   0,   255, 0,   255, 1, 255}));
}

TEST(Texture, APictureSurvivesItsFile) {
  // Sides that are no multiple of four; a red glow that fades into clear blue.
  Pixels picture{37, 22, {}};
  for (int y = 0; y < picture.Height; ++y) {
    for (int x = 0; x < picture.Width; ++x) {
      // The glow is 255 at column 18 of row 10, and loses 9 a column and 11 a row. At the left end
      // of that row it is 93, and in the corners it is 0, so there are opaque, half clear and
      // wholly clear blocks.
      const int glow = std::max(0, 255 - 9 * std::abs(x - 18) - 11 * std::abs(y - 10));
      for (const int channel : {glow, glow / 3, 255 - glow, glow})
        picture.Rgba.push_back(static_cast<std::uint8_t>(channel));
    }
  }
  const auto read = LoadIntoTexture(PVRImage(core::WritePvr(picture)));
  ASSERT_TRUE(read);
  ASSERT_EQ(read->Width, picture.Width);
  ASSERT_EQ(read->Height, picture.Height);
  for (std::size_t i = 0; i < picture.Rgba.size(); ++i) {
    // Sets the two lowest bits, which leads from any channel to its pixel's opacity: 4, 5 and 6
    // all give 7.
    const int opacity = picture.Rgba[i | 3];
    // The colour of a clear pixel can't be seen and may come back as anything. Its opacity is
    // still checked.
    const bool isSeen = opacity > 0 || i % 4 == 3;
    ASSERT_NEAR(read->Rgba[i], picture.Rgba[i], isSeen ? 12 : 255) << i;
  }
}

TEST(Texture, SkipsMetaDataAndSmallerLevels) {
  PVRHeader header = Header(PixelFormat::DXT1, 4, 4);
  header.MetaDataSize = 3;
  header.MipMapCount = 3;
  // Three bytes of metadata and three levels of 8 bytes: the levels of 4, 2 and 1 pixels a side
  // each fill a whole block.
  engine::Bytes data(3 + 3 * 8);
  data[2] = 7;         // the last byte of the metadata
  data[3 + 1] = 0xF8;  // the first colour of the first block: red
  const PVRImage image(core::WritePvr(header, data));
  EXPECT_EQ(image.MetaData().back(), 7);
  const auto pixels = LoadIntoTexture(image);
  ASSERT_TRUE(pixels);
  // All the block's numbers are 0 and choose the first colour, so the last pixel is as red as the
  // first.
  EXPECT_EQ(engine::Bytes(pixels->Rgba.end() - 4, pixels->Rgba.end()),
            (engine::Bytes{255, 0, 0, 255}));
}

TEST(Texture, NamesFormatsThatItCannotRead) {
  const std::pair<std::uint64_t, const char*> cases[] = {
      {8, "Unsupported PixelFormat! DXT2"},
      {28, "Unsupported PixelFormat! ASTC_5x4"},
      {0x0808080861626772, "Unsupported PixelFormat! 1633838962"}};  // plain "rgba"
  // A known format is named in the message. The third value isn't one, and is reported by its low
  // 32 bits: 0x61626772 is 1633838962.
  for (const auto& [format, message] : cases) {
    PVRHeader header = Header(PixelFormat::DXT1, 4, 4);
    header.PixelFormat = format;
    std::string error;
    EXPECT_FALSE(LoadIntoTexture(PVRImage(core::WritePvr(header, engine::Bytes(64))), &error));
    EXPECT_EQ(error, message);
  }
}

TEST(Texture, RefusesHeadersThatPromiseTooMuch) {
  // Exactly what 64 by 64 pixels need at 4 bits each: 2048 bytes. A width of 68, one byte of
  // metadata or a second level therefore already asks for more than there is.
  const auto data = engine::Bytes(64 * 64 / 2);
  const std::pair<const char*, void (*)(PVRHeader&)> cases[] = {
      {"highest byte first", [](PVRHeader& header) { header.Version = 0x50565203; }},
      {"metadata", [](PVRHeader& header) { header.MetaDataSize = 0xFFFFFFFF; }},
      {"metadata over pixels", [](PVRHeader& header) { header.MetaDataSize = 1; }},
      {"width", [](PVRHeader& header) { header.Width = 68; }},
      {"no width", [](PVRHeader& header) { header.Width = 0; }},
      {"overflow", [](PVRHeader& header) { header.Width = header.Height = 0x80000000; }},
      {"mip levels", [](PVRHeader& header) { header.MipMapCount = 2; }},
      {"no mip levels", [](PVRHeader& header) { header.MipMapCount = 0; }},
      {"endless mip levels", [](PVRHeader& header) { header.MipMapCount = 0xFFFFFFFF; }},
      {"sides", [](PVRHeader& header) {
         // 48 by 64 pixels would need only 1536 bytes, so this case can fail only by its sides: 48
         // is no power of two.
         header.PixelFormat = static_cast<std::uint32_t>(PixelFormat::PVRTC_4bpp_RGB);
         header.Width = 48;
       }}};
  // The undamaged header must load first. Otherwise the refusals below could have some other cause
  // than the damage.
  ASSERT_TRUE(LoadIntoTexture(PVRImage(core::WritePvr(Header(PixelFormat::ETC1, 64, 64), data))));
  for (const auto& [name, damage] : cases) {
    PVRHeader header = Header(PixelFormat::ETC1, 64, 64);
    damage(header);
    std::string error;
    EXPECT_FALSE(LoadIntoTexture(PVRImage(core::WritePvr(header, data)), &error)) << name;
    EXPECT_NE(error, "") << name;
  }
  // One byte less than a header takes.
  EXPECT_FALSE(PVRImage(engine::Bytes(51)).IsValid());
  // All there, but larger than any picture of ours.
  EXPECT_FALSE(LoadIntoTexture(
      PVRImage(core::WritePvr(Header(PixelFormat::ETC1, 8196, 4), engine::Bytes(8196 * 4 / 2)))));
}

}  // namespace
