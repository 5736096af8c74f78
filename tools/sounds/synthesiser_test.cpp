#include "synthesiser.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/json.h"
#include "source_folder.h"

namespace {

using namespace sounds;

TEST(Synthesiser, KnowsItsNotes) {
  EXPECT_NEAR(Frequency("A4"), 440, 1e-9);
  EXPECT_NEAR(Frequency("C5"), 523.25, 0.01);
  EXPECT_NEAR(Frequency("F#5"), 739.99, 0.01);
  EXPECT_EQ(Frequency("H4"), 0);
}

// Everything the game can play: short, never cut off, quiet enough for the hundredth time, and silent at
// both ends, since a jump there is heard as a click.
TEST(Synthesiser, TheGamesSoundsAreSoft) {
  const auto table = engine::FromJson<std::vector<Sound>>(
      engine::ReadText(CAGEGRID_ROOT "/content/sounds/sounds.json").value_or(""));
  ASSERT_TRUE(table);
  for (const Sound& sound : *table) {
    const std::vector<float> samples = Render(sound);
    float peak = 0, largestStep = 0;
    std::size_t begins = samples.size();
    for (std::size_t i = 1; i < samples.size(); ++i) {
      peak = std::max(peak, std::abs(samples[i]));
      largestStep = std::max(largestStep, std::abs(samples[i] - samples[i - 1]));
      if (begins == samples.size() && std::abs(samples[i]) > 0.02f) begins = i;
    }
    EXPECT_GT(peak, 0.08f) << sound.Name;
    EXPECT_LT(peak, 0.75f) << sound.Name;
    EXPECT_LT(largestStep, 0.2f) << sound.Name;
    EXPECT_LT(std::abs(samples.front()) + std::abs(samples.back()), 0.01f) << sound.Name;
    if (sound.Name == "edit_value") {
      EXPECT_LT(static_cast<double>(begins) / SampleRate, 0.005) << "heard at once";
    }
  }
}

}  // namespace
