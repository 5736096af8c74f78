#include <iostream>

#include "app/start.h"
#include "engine/app/app.h"
#include "engine/device/folders.h"
#include "engine/device/only_copy.h"

int main(int count, char** arguments) {
  std::string message;
  const auto options = engine::AppOptions::Parse(count, arguments, &message);
  if (!options) {
    std::cerr << message << "\n";
    return 2;
  }
  if (!engine::IsOnlyCopy(engine::Folders::For(options->Data).Persistent)) {
    std::cerr << "The game runs already.\n";
    return 0;
  }
  engine::App app(*options);
  app::Start(app);
  return app.Run();
}
