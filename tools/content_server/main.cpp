// content_server FOLDER [--port N]: serves what online_content has made, on this machine.
#include <cstdlib>
#include <iostream>

#include "content_server.h"

// The program's own name counts too, so FOLDER alone makes 2 and a port makes 4. Wrong usage
// returns 2, a failure 1. The address is printed before Wait, which holds the program.
int main(int count, char** arguments) {
  const bool hasPort = count == 4 && std::string(arguments[2]) == "--port";
  if (count != 2 && !hasPort) {
    std::cerr << "content_server FOLDER [--port N]\n";
    return 2;
  }
  try {
    content_server::ContentServer server(arguments[1], hasPort ? std::atoi(arguments[3]) : 8080);
    std::cout << server.Url() << std::endl;
    server.Wait();
  } catch (const std::exception& error) {
    std::cerr << "content_server: " << error.what() << "\n";
    return 1;
  }
  return 0;
}
