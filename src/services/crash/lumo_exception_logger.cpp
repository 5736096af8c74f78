/*
 * Rewrites an exception for the crash module: one text with name, reason and trace, and the calls
 * of the trace as a JSON list. ParseFrames picks one of two line parsers by the first line and
 * applies it to all lines. The parser with file info builds on the plainer one and overwrites the
 * file and line that it filled in.
 */
#include "services/crash/lumo_exception_logger.h"

#include <optional>
#include <ranges>

#include "core/util/text_extensions.h"
#include "engine/base/json.h"
#include "services/bridge/lumo_native_android.h"

namespace services {
namespace {

constexpr std::string_view Digits = "0123456789", Blanks = " \t\r";

// "Class.Method (arguments)"
std::optional<StackFrame> FrameWithoutFileInfo(std::string_view line) {
  // The first "(" ends the name; brackets further on, as in "board (old).cpp", don't matter.
  const auto open = line.find('('), close = line.rfind(')');
  if (open == line.npos || close == line.npos || close < open) return std::nullopt;
  std::string_view name = line.substr(0, open);
  if (!name.empty() && Blanks.find(name.back()) != Blanks.npos) name.remove_suffix(1);
  // Drops what stands before the name: "  at Board.Save" becomes "Board.Save". Without a blank,
  // npos + 1 is 0 and nothing is cut.
  name.remove_prefix(name.find_last_of(Blanks) + 1);
  const auto dot = name.rfind('.');
  // Both class and method must be there: "Save", ".Save" and "Save." are refused.
  if (dot == name.npos || dot == 0 || dot + 1 == name.size()) return std::nullopt;
  const std::string owner(name.substr(0, dot));
  return StackFrame{owner, std::string(name.substr(dot + 1)), owner, "0"};
}

// The same with " in /folder/file:line" behind it.
std::optional<StackFrame> FrameWithFileInfo(std::string_view line) {
  auto frame = FrameWithoutFileInfo(line);
  const auto slash = line.find_last_of("/|\\"), colon = line.rfind(':');
  // There must be a file name between slash and colon, and the arguments must close before that
  // slash. A missing ") " gives npos, which is larger than any slash, and so fails too.
  if (!frame || slash == line.npos || colon == line.npos || colon <= slash + 1 ||
      line.find(") ") > slash)
    return std::nullopt;
  const std::string_view number = line.substr(colon + 1);
  // Takes the leading digits, so a "\r" at the end of the line is left behind.
  frame->Line = number.substr(0, number.find_first_not_of(Digits));
  if (frame->Line.empty()) return std::nullopt;
  const std::string_view file = line.substr(slash + 1, colon - slash - 1);
  // Otherwise the class stays as the file: "Main.Run () in <0>/<filename unknown>:0" gives Main
  // and 0.
  if (file != "<filename unknown>") frame->File = file;
  return frame;
}

std::string ToJson(const std::vector<StackFrame>& frames) {
  engine::Json::Array all;
  for (const auto& [owner, method, file, line] : frames)
    all.push_back({engine::Json::Object{
        {"class", {owner}}, {"method", {method}}, {"file", {file}}, {"line", {line}}}});
  return engine::Json(std::move(all)).ToText();
}

}  // namespace

void LumoExceptionLogger::LogException(const std::string& message, const std::string& stackTrace) {
  // The first colon divides: "What: a: b" has the name "What" and the reason "a: b". Without one
  // the whole message is the reason.
  const auto colon = message.find(':');
  const bool hasName = colon != message.npos;
  const std::string_view name = hasName ? std::string_view(message).substr(0, colon) : "Exception";
  const std::string_view reason = std::string_view(message).substr(hasName ? colon + 1 : 0);
  LumoNativeAndroid::CallStatic(AndroidModule::Crashlytics, "LogEngineException",
                                std::string(core::WithoutBlanks(name)) + " : " +
                                    std::string(core::WithoutBlanks(reason)) + ". " + stackTrace,
                                ToJson(ParseFrames(stackTrace)));
}

std::vector<StackFrame> LumoExceptionLogger::ParseFrames(std::string_view stackTrace) {
  const std::string_view first = stackTrace.substr(0, stackTrace.find('\n'));
  const auto parse = FrameWithFileInfo(first) ? FrameWithFileInfo : FrameWithoutFileInfo;
  std::vector<StackFrame> frames;
  // A first line that is no call gives up the whole trace, even if later lines would fit.
  if (!parse(first)) return frames;
  for (const auto line : std::views::split(stackTrace, '\n'))
    if (auto frame = parse(std::string_view(line.begin(), line.end())))
      frames.push_back(std::move(*frame));
  return frames;
}

}  // namespace services
