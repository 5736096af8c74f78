/*
 * Answers web questions from a folder. AnswerFrom turns the address into a path and sends the file
 * that lies there; failing that, it fills in a template beside it, ".form" first and then
 * ".months", with dates taken from the clock. Months and weeks are running numbers, so stepping to
 * the next needs no care at a year's end. Headers come from a ".headers" file, and a tag among
 * them can shorten the answer to a 304. Nothing is kept between calls: files and clock are read
 * anew.
 */
#include "core/web/online_folder.h"

#include <algorithm>
#include <set>
#include <sstream>
#include <utility>

#include "core/util/text_extensions.h"
#include "engine/base/clock.h"

namespace core {
namespace {

// Months are counted through all years, so that each has a next one.
struct Month {
  // Year * 12 + month - 1, so March 2026 is 24314; % 12 + 1 gives back 3, and / 12 gives 2026.
  int Count = 0;

  static Month Today() {
    const engine::DateTime now = engine::Clock::Get().Now();
    return {now.Year() * 12 + now.Month() - 1};
  }
  // "3_2026" is March.
  static std::optional<Month> Parse(std::string_view text) {
    // substr throws when it starts behind the end. Both limits keep a text without "_" from doing
    // that.
    const std::size_t middle = std::min(text.find('_'), text.size());
    const auto month = ParseInteger(text.substr(0, middle));
    const auto year = ParseInteger(text.substr(std::min(middle + 1, text.size())));
    const bool isOne = month && year && *month >= 1 && *month <= 12 && *year >= 1 && *year <= 9999;
    return isOne ? std::optional(Month{int(*year * 12 + *month - 1)}) : std::nullopt;
  }
};

void Fill(std::string& text, std::string_view blank, const std::string& value) {
  // The search goes on behind the inserted value, so a value that contains the blank itself can't
  // cause an endless loop.
  for (std::size_t at = 0; (at = text.find(blank, at)) != text.npos; at += value.size())
    text.replace(at, blank.size(), value);
}

// Weeks are counted through all years, too. They begin on Monday at seven, wherever the player is.
struct Week {
  // Tick 0 is the midnight of a Monday, January 1 of the year 1. Subtracting seven hours and
  // dividing by a week's length is therefore enough; Monday at 6:59 still counts to the week
  // before.
  static constexpr std::int64_t Begin = 7 * 3600 * engine::DateTime::TicksPerSecond,
                                Length = 7 * engine::DateTime::TicksPerDay;
  static constexpr int FirstId = 1000, IdsOfEach = 10;  // of its event, and of what is won in that
  int Count = 0;

  static Week Of(const engine::DateTime& time) { return {int((time.Ticks - Begin) / Length)}; }
  bool Exists() const { return Count >= 0 && Count < engine::DateTime::LastTick / Length; }
  std::string Id() const { return std::to_string(FirstId + Count); }
  std::string Start() const {
    return engine::DateTime{Count * Length + Begin, engine::DateTimeKind::Utc}.ToText();
  }
};

std::string FillIn(std::string text, Month month, const std::string& home) {
  const std::string number = std::to_string(month.Count % 12 + 1);
  Fill(text, "{home}", home);
  Fill(text, "{year}", std::to_string(month.Count / 12));
  Fill(text, "{month}", number);
  Fill(text, "{MM}", number.size() < 2 ? "0" + number : number);
  return text;
}

// The months that are asked for, or this one; nothing when there are no such months.
std::optional<std::string> FillInMonths(const std::string& text, const WebHeaders& asked,
                                        const std::string& home) {
  // Bounds the size of an answer to a hundred years of entries.
  constexpr int MostMonths = 1200;
  const auto monthOf = [&](const char* name) {
    // A month that isn't asked for is the current one; one that can't be read makes the whole
    // question fail.
    const auto found = asked.find(name);
    return found == asked.end() ? Month::Today() : Month::Parse(found->second);
  };
  const auto from = monthOf("x-lumo-from"), to = monthOf("x-lumo-to");
  if (!from || !to || from->Count > to->Count || to->Count - from->Count >= MostMonths)
    return std::nullopt;
  std::string all;
  for (Month month = *from; month.Count <= to->Count; ++month.Count)
    all += (all.empty() ? "[" : ",") + FillIn(text, month, home);
  return all + "]";
}

// The last week, this one and the next, or those in which awards were won:
// "...?id=1067421,1067422".
std::set<int> WeeksFor(const std::string& url) {
  const std::size_t ids = std::min(url.find("?id="), url.size());
  const int now = Week::Of(engine::Clock::Get().Now()).Count;
  if (ids == url.size()) return {now - 1, now, now + 1};
  std::set<int> weeks;
  // 1067421 / 10 - 1000 is week 105742, and 1067422 gives the same, which the set keeps once.
  // Small ids give negative weeks, which FillInWeeks leaves out.
  for (const std::string& id : Split(std::string_view(url).substr(ids + 4), ','))
    if (const auto award = ParseInteger(id); award && std::in_range<int>(*award))
      weeks.insert(int(*award) / Week::IdsOfEach - Week::FirstId);
  return weeks;
}

// A plan is "from 2026-10-19", the day it begins, and a line for each of its weeks. After the last
// one it starts again, until another plan begins.
std::string EntryOf(const std::string& plans, Week week) {
  std::vector<std::string> plan;
  int first = 0;
  for (const std::string& line : Split(plans, '\n')) {
    const auto day = line.starts_with("from ") ? engine::DateTime::Parse(line.substr(5))
                                               : std::optional<engine::DateTime>();
    if (day) {
      // The plan's day begins at midnight, but its week only at seven. One day later is surely
      // inside: for Monday 2026-10-19, the 20th falls into the week that began on the 19th.
      const int begin = Week::Of(day->AddDays(1)).Count;
      // The plans must stand in order of time, since the first one that begins too late ends the
      // search. While no plan has been read yet, one is taken even if it begins later, so the
      // first plan also covers the weeks before it.
      if (!plan.empty() && begin > week.Count) break;
      first = begin;
      plan.clear();
    } else if (!line.empty()) {
      plan.push_back(line);
    }
  }
  if (plan.empty()) return "";
  const int length = int(plan.size());
  return plan[((week.Count - first) % length + length) % length];
}

std::string FillInWeeks(const std::string& plans, const std::string& url) {
  std::vector<std::string> entries;
  for (const int count : WeeksFor(url)) {
    const Week week{count};
    std::string entry = week.Exists() ? EntryOf(plans, week) : "";
    // Left out before joining, so that no stray commas appear.
    if (entry.empty()) continue;
    Fill(entry, "{id}", week.Id());
    Fill(entry, "{start}", week.Start());
    entries.push_back(std::move(entry));
  }
  return Joined(entries, ",\n");
}

// "ETag: 17", a line each.
WebHeaders ReadHeaders(const std::string& text) {
  WebHeaders headers;
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);)
    if (const auto colon = line.find(':'); colon != line.npos)
      headers[line.substr(0, colon)] = WithoutBlanks(std::string_view(line).substr(colon + 1));
  return headers;
}

}  // namespace

WebAnswer AnswerFrom(const std::filesystem::path& folder, const std::string& home,
                     const WebQuestion& question) {
  // A copy, because looking up a missing name with [] adds it with an empty value.
  WebHeaders asked;
  for (const auto& [name, value] : question.Headers) asked[name] = value;
  // The address must begin with `home`; one that is shorter makes substr throw.
  std::string path = question.Url.substr(home.size());
  path = path.substr(0, path.find('?'));
  if (const std::string id = asked["x-lumo-resource-id"]; !id.empty()) path += "/" + id;
  const WebAnswer nothing{404, {}, {}, "HTTP/1.1 404 Not Found"};
  // Checked only now, so that the id is included. Joining a folder with an absolute path would
  // give that path alone, without the folder.
  if (path.starts_with('/') || path.find("..") != path.npos) return nothing;

  const std::string file = (folder / path).string();
  std::string headers = engine::ReadText(file + ".headers").value_or("");
  auto body = engine::ReadBytes(file);
  if (!body) {
    std::optional<std::string> made;
    if (const auto form = engine::ReadText(file + ".form")) {
      made = FillIn(*form, Month::Today(), home);
      // The weeks go in after FillIn has run, so blanks such as {home} inside a plan's lines stay
      // as they are. Without a ".weeks" file the place is left empty.
      const std::string plans = engine::ReadText(file + ".weeks").value_or("");
      Fill(*made, "{weeks}", FillInWeeks(plans, question.Url));
    } else if (const auto months = engine::ReadText(file + ".months")) {
      made = FillInMonths(*months, asked, home);
      if (!made) return {400, {}, {}, "HTTP/1.1 400 Bad Request"};
    } else {
      return nothing;
    }
    body = engine::Bytes(made->begin(), made->end());
  }
  // The tag is a hash of the finished body, so it changes when the day changes a filled-in text.
  // It must be made before the body is moved into the answer.
  if (headers.find("{tag}") != headers.npos)
    Fill(headers, "{tag}", std::to_string(std::hash<std::string>()(engine::ToText(*body))));

  WebAnswer answer{200, ReadHeaders(headers), std::move(*body), ""};
  const std::string known = asked["If-None-Match"];
  // Finds "ETag" in any case, and any other name that ends so.
  const auto tag = std::ranges::find_if(
      answer.Headers, [](const auto& header) { return ToLower(header.first).ends_with("tag"); });
  // The asker already has this very body, so only the status and the headers go back.
  if (!known.empty() && tag != answer.Headers.end() && known == tag->second) {
    answer.Status = 304;
    answer.Body.clear();
  }
  return answer;
}

}  // namespace core
