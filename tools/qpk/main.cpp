/*
 * Picks packing, listing or unpacking by the first word and the number of words, and prints the
 * usage for anything else.
 */
#include <cstdio>
#include <string>
#include <vector>

#include "engine/base/log.h"
#include "packing.h"

namespace {

constexpr const char* Usage =
    "qpk pack FOLDER FILE     packs a folder into a package\n"
    "qpk list FILE            shows what is in a package\n"
    "qpk unpack FILE FOLDER   writes its resources as files\n";

bool Run(const std::vector<std::string>& words) {
  if (words.size() == 3 && words[0] == "pack") return qpk::Pack(words[1], words[2]);
  if (words.size() == 2 && words[0] == "list") return qpk::List(words[1]);
  if (words.size() == 3 && words[0] == "unpack") return qpk::Unpack(words[1], words[2]);
  std::fputs(Usage, stderr);
  return false;
}

}  // namespace

int main(int count, char** arguments) {
  // Stays false unless Run returns true, so an exception on the way also ends in exit code 1.
  bool isDone = false;
  engine::Guard("qpk", [&] { isDone = Run({arguments + 1, arguments + count}); });
  return isDone ? 0 : 1;
}
