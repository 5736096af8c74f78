#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/files.h"

namespace engine {

// A recorded sound, ready to be played. Copies share it.
class Clip {
 public:
  Clip() = default;  // silence: plays for no time at all

  // "sounds/digit" of the content or the assets (.ogg or .wav). Short ones are read once and kept.
  // A missing one is logged and silent.
  static Clip Named(const std::string& name);
  // From the content of an OGG or WAV file; empty when it is damaged.
  static Clip FromFileContent(Bytes content, std::string name);

  const std::string& Name() const;
  float Seconds() const;
  explicit operator bool() const { return _content != nullptr; }

  struct Content {
    std::string Name;
    int Rate = 0;                       // frames a second
    std::size_t Count = 0;              // frames in all
    std::vector<float> Frames;          // left, right, left, right ...
    std::shared_ptr<const Bytes> File;  // instead of them: a long recording is read while it plays
  };
  const std::shared_ptr<const Content>& Samples() const { return _content; }

 private:
  std::shared_ptr<const Content> _content;
};

}  // namespace engine
