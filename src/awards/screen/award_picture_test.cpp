/*
 * Drives one AwardPicture, built from an inline template, against a sprite service that answers
 * only when a test calls the callback it has kept. The clock is held, so time moves only as a test
 * advances it. What the player would see is read back from which nodes are active.
 */
#include "awards/screen/award_picture.h"

#include <gtest/gtest.h>

#include "awards/pictures/i_award_sprites.h"
#include "core/container/project_context.h"
#include "engine/base/clock.h"
#include "engine/scene/template.h"

namespace awards {
namespace {

using engine::Sprite;

// Answers when the test says so.
struct SlowSprites : IAwardSprites {
  std::map<std::string, std::function<void(const Sprite&)>> Asked;
  // Kept by id: asking again for the same award replaces the callback of the earlier request.
  void GetAwardSpriteAsync(const AwardMeta& award,
                           std::function<void(const Sprite&)> callback) override {
    Asked[award.id] = std::move(callback);
  }
};

struct Project : core::ProjectContext {
  void InitContainer() override { Bind<IAwardSprites>(std::make_unique<SlowSprites>()); }
};

class AwardPictureTest : public testing::Test {
 protected:
  AwardPictureTest() {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 5, 19));
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
    picture = engine::Template::Parse(
                  "<node><AwardPicture/><node id='_skeleton' active='false'><CanvasGroup/></node>"
                  "<node id='_noWifiIcon' active='false'/><node id='_icon'><Image/></node></node>",
                  "picture", nullptr)
                  ->Instantiate<AwardPicture>(&engine::Node::MakeRoot());
  }
  ~AwardPictureTest() override {
    // Make is static and would outlive this fixture, so it is emptied for the tests that follow.
    core::ProjectContext::Make = {};
    engine::Clock::Get().Release();
  }

  // The cast relies on Project binding SlowSprites to this interface.
  static SlowSprites& Sprites() {
    return static_cast<SlowSprites&>(core::Service<IAwardSprites>());
  }
  void Show(const std::string& id) {
    AwardMeta award;
    award.id = id;
    picture->Show(award);
  }
  // "icon", "shape", "shape, mark" or nothing.
  std::string Seen() const {
    const auto isSeen = [this](const char* id) { return picture->Owner().Find(id)->IsActive(); };
    return std::string(isSeen("_icon") ? "icon" : "") + (isSeen("_skeleton") ? "shape" : "") +
           (isSeen("_noWifiIcon") ? ", mark" : "");
  }

  // Declared before the picture, so it is destroyed after it.
  engine::World world;
  engine::Ref<AwardPicture> picture;
  const Sprite cup = Sprite::FromPixels(1, 1, {1, 2, 3, 255});
};

TEST_F(AwardPictureTest, ALateAnswerForAnotherAwardIsNotShown) {
  Show("0126");
  const auto late = Sprites().Asked["0126"];
  Show("0226");
  late(cup);
  // The held clock has not moved, so the shape isn't out yet either.
  EXPECT_EQ(Seen(), "");
  Sprites().Asked["0226"](cup);
  EXPECT_EQ(Seen(), "icon");
}

TEST_F(AwardPictureTest, WhatCouldNotBeHadComesWhenItCan) {
  Show("e1");
  EXPECT_EQ(Seen(), "");
  for (int i = 0; i < 5; ++i) {
    engine::Clock::Get().Advance(0.1);
    engine::Clock::Get().NextFrame();
    world.Update();
  }
  EXPECT_EQ(Seen(), "shape");
  // An empty sprite is the answer for a picture that can't be had.
  Sprites().Asked["e1"]({});
  EXPECT_EQ(Seen(), "shape, mark");
  // Emptied so that a new request shows: news of "e2" must leave the map empty, while at("e1")
  // throws unless the picture has asked again.
  Sprites().Asked.clear();
  Sprites().AwardLoaded.Raise("e2");
  EXPECT_TRUE(Sprites().Asked.empty());
  Sprites().AwardLoaded.Raise("e1");
  Sprites().Asked.at("e1")(cup);
  EXPECT_EQ(Seen(), "icon");
}

}  // namespace
}  // namespace awards
