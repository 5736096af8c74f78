/*
 * Fetches through EngineWebRequestProvider from a local file and from a test host, and checks that
 * either the body or an error comes back.
 */
#include "daily_challenge/content/file_loader.h"

#include "daily_challenge/content/test_content_service.h"
#include "daily_challenge/contract/path_resolver.h"

namespace daily_challenge {
namespace {

TEST_F(ContentServiceTest, AFileIsFetchedOrItsFailureTold) {
  engine::WriteWhole(engine::Folders::Get().Persistent / "pack.qpk", "levels");
  service.Answer("/there", TestHost::Good("levels"));
  EngineWebRequestProvider loader(
      engine::Node::Make("host", &world.Persistent().Root()).Add<engine::Component>());
  const auto fetch = [&](const std::string& url) {
    // Both callbacks write here by reference, so fetch() must not return before one has been
    // called. An empty body would look like no answer at all.
    std::string told;
    loader.Download(url, 5,
                    {.OnDownloadComplete =
                         [&](core::WebAnswer answer) {
                           told = std::string(answer.Body.begin(), answer.Body.end());
                         },
                     .OnError = [&](const std::string& error) { told = "failed: " + error; }});
    Wait([&] { return !told.empty(); });
    return told;
  };
  // A stored file goes the same way as a web address, once PathResolver has made a path for it.
  EXPECT_EQ(fetch(PathResolver().GetPath("pack.qpk", DownloadSource::LocalDataEngineWebRequest)),
            "levels");
  EXPECT_EQ(fetch(service.Url("/there")), "levels");
  EXPECT_TRUE(fetch(service.Url("/missing")).starts_with("failed: "));
}

}  // namespace
}  // namespace daily_challenge
