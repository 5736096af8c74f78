/*
 * Runs the content classes against a local test server and a temporary folder. The tests set what
 * the server answers to a path, ask through a ContentSource, and compare both the reply and, where
 * tags matter, the head of the request that was sent. The pack folder is tried with real packages
 * from the writer, and Retries on its own.
 */
#include "core/content/content_source.h"
#include "core/content/pack_folder.h"
#include "core/content/retries.h"
#include "core/packages/qpk_package_writer.h"
#include "core/util/text_extensions.h"
#include "core/web/test_web.h"

namespace core {
namespace {

class ContentTest : public testing::Test, protected TestWeb {
 protected:
  // The hosts and their tag, or why there are none.
  std::string Ask(const std::string& tag = "") {
    // The slash at the end of the address and the one before the path must merge into a single one
    // for the server to know the path.
    const ContentSource source(web, json, service.Url("/events/"), "etag");
    WebRequestOptions options;
    const auto reply = Await(source.Ask<HostsReply>("/coord", tag, options));
    if (reply.Failure) return reply.Why();
    // A 304 brings no content and no failure, which reads as "as before".
    return (reply.Content ? Joined(reply.Content->Hosts(), " ") : "as before") + ", " + reply.Tag;
  }

  const JsonProvider json;
  WebRequestProvider& web =
      engine::Node::Make("web", &world.Persistent().Root()).Add<WebRequestProvider>();
};

TEST_F(ContentTest, WhatIsHereAlreadyIsNotSentAgain) {
  service.Answer("/events/coord",
                 TestHost::Good(R"({"content":{"api":["a","b"]}})", "ETag: 7\r\n"));
  EXPECT_EQ(Ask(), "a b, 7");
  EXPECT_EQ(service.LastHead("/events/coord").find("If-None-Match"), std::string::npos);
  service.Answer("/events/coord", TestHost::Status("304 Not Modified"));
  EXPECT_EQ(Ask("7"), "as before, 7");
  // The carriage return pins the end of the value, so a longer tag such as 70 would not pass.
  EXPECT_NE(service.LastHead("/events/coord").find("If-None-Match: 7\r"), std::string::npos);
  // A successful answer without content still fails, because HostsReply reports its errors as the
  // problem.
  service.Answer("/events/coord", TestHost::Good(R"({"errors":["late","tired"]})"));
  EXPECT_EQ(Ask("7"), "late\ntired");
}

TEST_F(ContentTest, APackageMayNotGrowWithoutEnd) {
  const ContentSource source(web, json, service.Url());
  QPKPackageWriter package;
  for (const char* name : {"first", "second"}) {
    // The writer keeps the first resource, so the second round holds both. One of them is within
    // the limit; two halves with a byte added to each are just above it.
    EXPECT_TRUE(package.AddResource(name, engine::Bytes(LargestPackage / 2 + 1)));
    const engine::Bytes bytes = package.ToBytes();
    service.Answer("/pack", TestHost::Good({bytes.begin(), bytes.end()}));
    WebRequestOptions options;
    const auto reply = Await(source.AskPackage(service.Url("/pack"), options));
    // "damaged" comes from the check in AskPackage, so the packed body itself got through the
    // limit on what is sent.
    EXPECT_EQ(reply.Why(), name == std::string("first") ? "" : "damaged") << bytes.size();
  }
}

TEST_F(ContentTest, NobodyHasMillionsOfHosts) {
  std::string hosts;
  for (int host = 0; host < 1000; ++host) hosts += (host ? ",\"x\"" : "\"x\"");
  service.Answer("/events/coord", TestHost::Good(R"({"content":{"cdn":[)" + hosts + "]}}"));
  // 16 names of one letter with 15 spaces make 31, and the ", " before the empty tag makes 33.
  EXPECT_EQ(Ask().size(), 16 * 2 - 1 + 2);
}

TEST_F(ContentTest, APackIsReplacedWholeAndNoNameLeadsOutOfTheFolder) {
  const PackFolder packs(folder.Path / "packs");
  const auto write = [](const std::string& text) {
    QPKPackageWriter writer;
    EXPECT_TRUE(writer.AddResource("levels", engine::ToBytes(text)));
    return writer.ToBytes();
  };
  const auto levels = [&] {
    return engine::ToText(packs.Read("map/1", "levels").value_or(engine::Bytes()));
  };
  ASSERT_TRUE(packs.Save("map/1", write("old")));
  // Only the version is rewritten. Its slashes become "_", so the dots end up inside a longer name
  // and no longer lead up a folder.
  const std::string staged = PackFolder::Staged("map/1", "2026-01-02T03:04/../x");
  EXPECT_EQ(staged, "map/1_2026-01-02T03_04_.._x");
  ASSERT_TRUE(packs.Save(staged, write("new")));
  EXPECT_EQ(levels(), "old");
  EXPECT_TRUE(packs.Replace("map/1", staged));
  EXPECT_EQ(levels(), "new");
  EXPECT_FALSE(packs.Has(staged));
  // The first Replace moved the staged file away, so a second one finds nothing and must leave the
  // pack in use alone.
  EXPECT_FALSE(packs.Replace("map/1", staged));
  EXPECT_EQ(levels(), "new");

  // Lies beside the folder, as the target that the names below try to reach.
  engine::WriteWhole(folder.Path / "save", std::string_view("mine"));
  for (const std::string& name :
       {std::string("../save"), (folder.Path / "save").string(), std::string("map/../../save"),
        std::string(), std::string("map/")}) {
    EXPECT_FALSE(packs.Has(name)) << name;
    EXPECT_FALSE(packs.Save(name, {1})) << name;
    // Its result says nothing here, since Remove also returns true for a name that stands for no
    // file; the text read after the loop is the proof.
    packs.Remove(name);
  }
  EXPECT_EQ(engine::ReadText(folder.Path / "save"), "mine");
}

TEST(Retries, EndOrGoOnWithTheLastDelay) {
  // Both get the same delays; they part at the third call, where one has nothing more and the
  // other repeats 60.
  Retries ends({30, 60}), lasts({30, 60}, Retries::Then::GoOn);
  for (const int delay : {30, 60}) {
    EXPECT_EQ(ends.Next(), delay);
    EXPECT_EQ(lasts.Next(), delay);
  }
  EXPECT_EQ(ends.Next(), std::nullopt);
  EXPECT_EQ(lasts.Next(), 60);
  ends.Reset();
  EXPECT_EQ(ends.Next(), 30);
}

}  // namespace
}  // namespace core
