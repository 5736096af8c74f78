#pragma once

namespace engine {

// To know how letters are composed of several keys, libX11 reads half a megabyte of text when a
// window system begins. While this lives, it keeps what came of that for the next start.
class ComposeCache {
 public:
  ComposeCache();
  ~ComposeCache();
  ComposeCache(const ComposeCache&) = delete;

 private:
  const bool _isOurs;  // the player may have named a folder himself
};

}  // namespace engine
