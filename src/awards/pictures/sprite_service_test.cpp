/*
 * Checks how SpriteService shares, frees and refetches pictures, with a real ResourcesProvider
 * that reads from a folder instead of the network. Publish puts a resource online, Provide asks
 * for it and notes each answer as a sign in told, and Told waits for the signs and compares them.
 * Sprites are kept in got, so clearing it lets go of them.
 */
#include "awards/pictures/sprite_service.h"

#include "awards/pictures/test_pictures.h"
#include "core/packages/asset_bundle.h"
#include "core/storage/hash_utils.h"
#include "core/storage/json_provider.h"
#include "core/tolm/no_headers.h"
#include "core/util/main_thread_dispatcher.h"
#include "core/web/test_web.h"

namespace awards {
namespace {

using engine::Bytes, engine::Sprite;

// The content service is a folder of files.
class SpriteServiceTest : public testing::Test, protected core::TestWeb {
 protected:
  SpriteServiceTest() {
    // The clock is reached through a global accessor, so the destructor has to release it for
    // whatever runs next.
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 5, 19));
    core::MainThreadDispatcher::Initialize();
    engine::Folders::Get().Content = folder.Path;
    link.Link = "game://tolm/api/v1/";
    link.Timeout = 10;
    engine::WriteWhole(Online("api/v1/coord"), R"({"content":{"cdn":["game://tolm/files"]}})");
    content.Initialize(link, json, std::make_unique<core::NoHeaders>(), 4);
  }
  ~SpriteServiceTest() override { engine::Clock::Get().Release(); }

  std::filesystem::path Online(const std::string& file) const {
    return folder.Path / "online/tolm" / file;
  }
  // Writes the resource, its description and its headers. The hash serves as both checksum and
  // etag, so publishing other bytes under the same id changes all three files.
  void Publish(const std::string& id, const Bytes& resource) {
    const std::string text(resource.begin(), resource.end());
    const std::string hash =
        core::HashUtils::GetHashUtf8Encoding(text, core::HashAlgorithmType::SHA256);
    engine::WriteWhole(Online("files/" + id), resource);
    engine::WriteWhole(Online("api/v1/content/" + id),
                       R"({"url":")" + id + R"(","sha256":")" + hash + "\"}");
    engine::WriteWhole(Online("api/v1/content/" + id + ".headers"), "x-lumo-etag: " + hash);
  }
  // The drawing lies under "Sprite", the name that the service loads from a bundle.
  static Bytes Bundle() {
    constexpr std::string_view drawing =
        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 8"><path d="M0 0h4v8z"/></svg>)";
    core::AssetBundleWriter bundle;
    EXPECT_TRUE(bundle.Add({"cup", "Sprite"}, {drawing.begin(), drawing.end()}));
    return bundle.ToBytes();
  }
  void Provide(const std::string& id) {
    service->ProvideTolmSprite(
        id,
        [this](const Sprite& sprite) {
          got.push_back(sprite);
          told += "+";
        },
        [this] { told += "-"; });
  }
  void Told(const std::string& expected) {
    Wait([&] { return told.size() >= expected.size(); });
    // Gives answers too many a chance to come: after a wait for "++", a third one makes it "+++"
    // and the comparison fails.
    Settle();
    EXPECT_EQ(std::exchange(told, ""), expected);
  }

  core::TOLMServerLink link;
  core::JsonProvider json;
  core::ResourcesProvider& content =
      engine::Node::Make("tolm", &world.Persistent().Root()).Add<core::ResourcesProvider>();
  std::optional<SpriteService> service{std::in_place, content};
  std::vector<Sprite> got;
  std::string told;
};

TEST_F(SpriteServiceTest, AllWhoAskShareOnePicture) {
  Publish("bundle", Bundle());
  Publish("package", TestPackage({{"texture", {}}}));
  for (const char* id : {"bundle", "package"}) {
    SCOPED_TRACE(id);
    got.clear();
    Provide(id);
    Provide(id);
    Told("++");
    Provide(id);
    // There is no wait here, since a living sprite is handed out within the call.
    EXPECT_EQ(std::exchange(told, ""), "+");  // at once
    EXPECT_EQ(got[0], got[1]);
    EXPECT_EQ(got[0], got[2]);
    const std::weak_ptr content = got[0].Content();
    got.clear();
    // The service itself must not keep the picture alive, so the next request has to load it
    // again.
    EXPECT_TRUE(content.expired());
    Provide(id);
    Told("+");
  }
}

TEST_F(SpriteServiceTest, WhoeverIsToldMayAskAgain) {
  Publish("cup", Bytes(100, 1));
  // The bytes are neither bundle nor package, so both callers fail. The first publishes a good cup
  // and asks again from inside its callback, the second adds "-", and the new request then adds
  // "+".
  service->ProvideTolmSprite("cup", {}, [this] {
    Publish("cup", Bundle());
    Provide("cup");
  });
  Provide("cup");
  Told("-+");
  EXPECT_TRUE(got[0]);
}

// Also when the service says that it is still the same.
TEST_F(SpriteServiceTest, ADamagedCopyIsFetchedAnew) {
  Publish("cup", Bundle());
  // One is no package at all, one lacks "texture", and one has a "texture" that is no picture.
  const Bytes damaged[] = {Bytes(100, 1), TestPackage({{"other", {}}}),
                           TestPackage({{"texture", Bytes(100, 1)}})};
  service->CacheTolmSprite("cup");
  const std::filesystem::path cached = folder.Path / "tolm_cache/cup";
  for (const Bytes& copy : damaged) {
    // The good copy must be on the disk before it is spoiled, or the download could overwrite the
    // damage.
    Wait([&] { return engine::ReadBytes(cached) == Bundle(); });
    engine::WriteWhole(cached, copy);
    // Both join one request and fail together, which makes the service forget the copy; the third
    // call fetches it anew.
    Provide("cup");
    Provide("cup");
    Told("--");
    Provide("cup");
    Told("+");
    // A sprite kept here would answer the next round from memory, and the next damaged copy would
    // go unread.
    got.clear();
  }
  Provide("");
  EXPECT_EQ(told, "-");
}

}  // namespace
}  // namespace awards
