#include <iostream>

#include "app/start.h"
#include "engine/app/app.h"

int main(int count, char** arguments) {
  std::string message;
  const auto options = engine::AppOptions::Parse(count, arguments, &message);
  if (!options) {
    std::cerr << message << "\n";
    return 2;
  }
  engine::App app(*options);
  app::Start(app);
  return app.Run();
}
