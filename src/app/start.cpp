#include "app/start.h"

#include <map>

#include "engine/app/app.h"
#include "engine/draw/palette.h"
#include "engine/scene/settings.h"

namespace app {

void Start(engine::App& program) {
  using Colors = std::map<std::string, engine::Color>;
  if (const auto themes = engine::LoadSettings<std::map<std::string, Colors>>("themes/colors.json"))
    for (const auto& [name, color] : themes->at(program.Options().Find("--theme").value_or("White")))
      engine::palette::Set(name, color);
  program.World().Load("gallery");
}

}  // namespace app
