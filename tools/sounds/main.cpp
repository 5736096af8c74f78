// sounds TABLE FOLDER: renders every sound of the table into FOLDER/NAME.wav.
#include <cmath>
#include <cstdio>
#include <iostream>

#include "engine/base/json.h"
#include "synthesiser.h"

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "sounds TABLE FOLDER\n";
    return 2;
  }
  // Stands in the message unless the parser puts a reason of its own there. A file that can't be
  // read is parsed as empty text.
  std::string error = "it can't be read";
  const auto text = engine::ReadText(arguments[1]);
  const auto table = engine::FromJson<std::vector<sounds::Sound>>(text.value_or(""), &error);
  if (!table) {
    std::cerr << arguments[1] << ": " << error << "\n";
    return 1;
  }
  for (const sounds::Sound& sound : *table) {
    const std::vector<float> samples = sounds::Render(sound);
    // For samples 0.6 and -0.8 the peak is 0.8 and the mean, a root of mean squares, 0.707. A peak
    // above 1 means that WaveFile will cut the sound off there.
    float peak = 0, sum = 0;
    for (const float sample : samples) {
      peak = std::max(peak, std::abs(sample));
      sum += sample * sample;
    }
    std::printf("%-24s %5.2f s   peak %4.2f   mean %5.3f\n", sound.Name.c_str(),
                static_cast<double>(samples.size()) / sounds::SampleRate, peak,
                std::sqrt(sum / static_cast<float>(samples.size())));
    const auto file = std::filesystem::path(arguments[2]) / (sound.Name + ".wav");
    // Ends at the first file that can't be written; the ones before it stay.
    if (!engine::WriteWhole(file, sounds::WaveFile(samples))) return 1;
  }
  return 0;
}
