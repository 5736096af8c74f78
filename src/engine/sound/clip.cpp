/*
 * Turns the bytes of a recording into a Content that copies of a Clip share. Lookup by name ends
 * in the same decoding as raw bytes do. Short recordings are decoded whole into Frames; long ones
 * keep their encoded bytes in File and leave Frames empty, so a player has to look at File first.
 */
#include "engine/sound/clip.h"

#include <map>

#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/sound/sound_reader.h"

namespace engine {

Clip Clip::Named(const std::string& name) {
  static std::map<std::string, Clip> clips;
  if (const auto known = clips.find(name); known != clips.end()) return known->second;
  Clip clip;
  // The first file that decodes wins: Content before Assets, .ogg before .wav. A damaged one lets
  // the search go on.
  for (const auto& folder : {Folders::Get().Content, Folders::Get().Assets})
    for (const char* ending : {".ogg", ".wav"})
      if (auto content = clip ? std::nullopt : ReadBytes(folder / (name + ending)))
        clip = FromFileContent(std::move(*content), name);
  if (!clip) LogError("Sound '" + name + "' is missing or damaged");
  // Failures are kept too, so a missing name is searched and logged once.
  if (!clip || !clip._content->File) clips[name] = clip;
  return clip;
}

Clip Clip::FromFileContent(Bytes content, std::string name) {
  constexpr float longest = 10;  // seconds that are held whole: 3.5 MB
  const auto file = std::make_shared<const Bytes>(std::move(content));
  SoundReader reader(file);
  Clip clip;
  if (!reader) return clip;
  const auto made = std::make_shared<Content>();
  made->Name = std::move(name);
  made->Rate = reader.Rate();
  made->Count = reader.Count();
  clip._content = made;
  if (clip.Seconds() > longest) {
    made->File = file;
  } else {
    made->Frames.resize(made->Count * 2);  // silence, where the recording is shorter than it says
    reader.Read(made->Frames.data(), made->Count);
  }
  return clip;
}

const std::string& Clip::Name() const {
  static const std::string none;
  return _content ? _content->Name : none;
}

float Clip::Seconds() const {
  return _content ? static_cast<float>(_content->Count) / static_cast<float>(_content->Rate) : 0;
}

}  // namespace engine
