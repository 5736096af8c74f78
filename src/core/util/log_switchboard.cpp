/*
 * Keeps one set of declared tags and one set of switches for the whole program; declaring a tag
 * does not switch it on.
 */
#include "core/util/log_switchboard.h"

#include <set>

namespace core {
namespace {

// Created on first use, so static ELogAttribute objects in other files can add to it during
// start-up.
std::set<std::string, std::less<>>& DeclaredTags() {
  static std::set<std::string, std::less<>> tags;
  return tags;
}

}  // namespace

ELogAttribute::ELogAttribute(std::initializer_list<std::string_view> tags) {
  DeclaredTags().insert(tags.begin(), tags.end());
}

ELog& ELog::GetCurrent() {
  static ELog current;
  return current;
}

bool ELog::IsLogEnabled(std::string_view tag) const {
  const auto found = _logs.find(tag);
  return found != _logs.end() && found->second;
}

void ELog::UpdateLogTags(std::vector<std::string>& tags) {
  tags.assign(DeclaredTags().begin(), DeclaredTags().end());
}

}  // namespace core
