/*
 * Writes bundles in memory and opens them again, to check how assets are looked up and which
 * packages are refused.
 */
#include "core/packages/asset_bundle.h"

#include <gtest/gtest.h>

namespace core {
namespace {

TEST(AssetBundle, FindsAssetsByTypeAndName) {
  AssetBundleWriter writer;
  EXPECT_TRUE(writer.Add({"cup", "Sprite"}, {1}));
  EXPECT_TRUE(writer.Add({"star", "Sprite"}, {2}));
  EXPECT_TRUE(writer.Add({"cup", "Font"}, {3}));
  // The same name under another type was fine, but type and name together are taken now.
  EXPECT_FALSE(writer.Add({"cup", "Sprite"}, {4}));
  auto bundle = AssetBundle::Open(writer.ToBytes());
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->Assets().size(), 3u);
  // Without a name this is the cup, the first sprite added.
  EXPECT_EQ(bundle->Load("Sprite"), engine::Bytes{1});
  EXPECT_EQ(bundle->Load("Sprite", "star"), engine::Bytes{2});
  EXPECT_EQ(bundle->Load("Font", "cup"), engine::Bytes{3});
  EXPECT_EQ(bundle->Load("Font", "star"), std::nullopt);
}

TEST(AssetBundle, AnyOtherPackageIsNone) {
  QPKPackageWriter package;
  // Named like an asset, but the package has no list, and that decides.
  EXPECT_TRUE(package.AddResource("Sprite/cup", {1}));
  EXPECT_FALSE(AssetBundle::Open(package.ToBytes()));
  EXPECT_FALSE(AssetBundle::Open(engine::Bytes{'<', 'h', 't', 'm', 'l', '>'}));

  const std::string cup = R"({"Name":"cup","Type":"Sprite"})", list = "[" + cup + "," + cup + "]";
  // The package itself is sound now; the repeated entry in its list is what gets it refused.
  EXPECT_TRUE(package.AddResource("assets", {list.begin(), list.end()}));
  EXPECT_FALSE(AssetBundle::Open(package.ToBytes())) << "it has the same one again and again";
}

}  // namespace
}  // namespace core
