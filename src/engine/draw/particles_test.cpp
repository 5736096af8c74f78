/*
 * Runs clouds in a small world on a held clock and checks their counts and pixels. Run cuts a
 * stretch of time into equal frames, so the same moment can be reached at different paces. The
 * clock outlives a test, so the fixture puts its time scale back and releases it at the end.
 */
#include "engine/draw/particles.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"

namespace {

using namespace engine;

class ParticlesTest : public testing::Test {
 protected:
  ParticlesTest() {
    Clock::Get().Hold(DateTime::FromParts(2026, 1, 1));
    Clock::Get().NextFrame();
    world.SetScreen({100, 100}, 1);
  }
  ~ParticlesTest() override {
    Clock::Get().TimeScale = 1;
    Clock::Get().Release();
  }

  Particles& Make(const ParticleSettings& settings) {
    auto& particles = Node::MakeRoot().Add<Particles>();
    particles.SetSettings(settings);
    particles.Play();
    return particles;
  }
  void Run(double seconds, int frames) {
    for (int i = 0; i < frames; ++i) {
      Clock::Get().Advance(seconds / frames);
      Clock::Get().NextFrame();
      world.Update();
      world.EndFrame();
    }
  }
  std::vector<std::uint8_t> Picture() {
    Renderer renderer;
    renderer.Prepare();
    return renderer.Read().Rgba;
  }

  World world;
};

TEST_F(ParticlesTest, TheSameSeedGivesTheSamePictureAtAnyPace) {
  const ParticleSettings settings{.colors = {Color::FromRgb(0xFFC247), Color::FromRgb(0x0A625C)},
                                  .burst = 20,
                                  .rate = 30,
                                  .lifetime = {1, 3},
                                  .speed = {10, 60},
                                  .drag = 1,
                                  .spin = {-90, 90},
                                  .tumble = 1};
  const auto pictureAfter = [&](int frames, std::uint32_t seed) {
    ParticleSettings seeded = settings;
    seeded.seed = seed;
    Particles& particles = Make(seeded);
    Run(0.75, frames);
    const auto picture = Picture();
    // Gone before the next cloud is made, so that each picture shows one alone.
    particles.Owner().Destroy();
    return picture;
  };
  const auto first = pictureAfter(48, 1);
  // Slices of 1/64 and of 1/4 second both add up to 0.75 without rounding.
  EXPECT_EQ(first, pictureAfter(3, 1));
  EXPECT_NE(first, pictureAfter(48, 2));
}

TEST_F(ParticlesTest, ComeAndGo) {
  const ParticleSettings settings{.duration = 0.5f,
                                  .burst = 5,
                                  .rate = 10,
                                  .lifetime = {1, 1},
                                  .speed = {10, 20},
                                  .gravity = {}};
  Particles& particles = Make(settings);
  // The burst of 5, and the first steady one, which is born at 0.
  EXPECT_EQ(particles.Count(), 6);
  Run(0.25, 15);
  // Steady ones born at 0, 0.1 and 0.2 join the 5.
  EXPECT_EQ(particles.Count(), 8);
  EXPECT_TRUE(particles.IsPlaying());
  Run(0.5, 30);
  EXPECT_FALSE(particles.IsPlaying());
  // At 0.75 the steady ones have ended with that born at 0.5, which makes 6 beside the burst.
  EXPECT_EQ(particles.Count(), 11);
  Run(0.5, 30);
  // At 1.25 only those born at 0.3, 0.4 and 0.5 are within their lifetime of 1.
  EXPECT_EQ(particles.Count(), 3);

  const auto seen = Picture();
  // With nothing to be seen, this picture stands for an empty world below.
  particles.SetAlpha(0);
  const auto dark = Picture();
  EXPECT_NE(seen, dark);
  particles.SetAlpha(1);
  particles.Clear();
  EXPECT_EQ(Picture(), dark);

  // A cloud that is gone costs no pictures.
  world.TakeRedraw();
  Run(0.1, 3);
  EXPECT_FALSE(world.TakeRedraw());
}

TEST_F(ParticlesTest, FollowGameTimeOrRealTime) {
  Clock::Get().TimeScale = 0;
  Particles& game = Make({.burst = 3});
  Particles& real = Make({.burst = 3, .usesRealTime = true});
  Run(2, 10);
  // No game time has passed, so these have not aged; the others lived 1 second of the 2.
  EXPECT_EQ(game.Count(), 3);
  EXPECT_EQ(real.Count(), 0);
}

}  // namespace
