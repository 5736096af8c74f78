// online_content FROM TO: makes what servers would send.
#include <iostream>

#include "making.h"

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "online_content FROM TO\n";
    return 2;
  }
  try {
    online_content::MakeAll(arguments[1], arguments[2]);
  } catch (const std::exception& error) {
    std::cerr << "online_content: " << error.what() << "\n";
    return 1;
  }
  return 0;
}
