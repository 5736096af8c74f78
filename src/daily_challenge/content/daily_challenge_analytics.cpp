/*
 * Turns what happens to the catalogue, the packs and the content of the daily challenges into
 * analytics events. Each method builds one event with its parameters and passes it to Send, which
 * adds the module's version and sends it off. On the way month keys are rewritten with the year
 * first, and the message of an error is cut to a fixed length. Nothing is kept between calls.
 */
#include "daily_challenge/content/daily_challenge_analytics.h"

#include "core/util/text_format.h"
#include "daily_challenge/content/daily_challenge_utils.h"
#include "services/analytics/orvane_analytics.h"

namespace daily_challenge {
namespace {

using services::OrvaneAnalytics;

// In bytes, with the code and the colon counted in: code 5 leaves 30 for the context.
constexpr std::size_t LongestMessage = 32;

void Send(OrvaneAnalytics& event) { event.AddParam("module_ver", "2.6.8").Send(); }

// "3_2024" as "2024_03"
std::string MonthText(const std::string& key) {
  // A key that can't be read becomes an empty text, so the event still goes out.
  const auto month = DailyChallengeUtils::FromDateStringBackend(key);
  return month ? core::Format("{0:0000}_{1:00}", month->Year(), month->Month()) : "";
}

// Never ends within a letter.
std::string Beginning(std::string text) {
  // Bytes of the form 10xxxxxx continue a UTF-8 letter. If the first byte cut off is one, the end
  // moves back to where its letter starts: a letter on bytes 31 and 32 leaves 31 bytes. The text
  // must not consist of such bytes alone; here it starts with a digit, which stops the loop.
  std::size_t end = std::min(LongestMessage, text.size());
  while (end < text.size() && (text[end] & 0xC0) == 0x80) --end;
  text.resize(end);
  return text;
}

}  // namespace

void DailyChallengeAnalytics::DailyChallengeDownloadCatalogFinished(const std::string& from,
                                                                    const std::string& to,
                                                                    bool isSuccess,
                                                                    const std::string& error) {
  Send(OrvaneAnalytics::Create("dc_download_catalog_finish")
           .AddParam("from", MonthText(from))
           .AddParam("to", MonthText(to))
           .AddParam("success", isSuccess ? 1 : 0)
           .AddParam("error", error));
}

void DailyChallengeAnalytics::DailyChallengeDownloadPackStart(const std::string& month) {
  Send(OrvaneAnalytics::Create("dc_download_pack_start").AddParam("month", MonthText(month)));
}

void DailyChallengeAnalytics::DailyChallengeDownloadPackFinish(const std::string& month,
                                                               bool isSuccess,
                                                               const std::string& error) {
  Send(OrvaneAnalytics::Create("dc_download_pack_finish")
           .AddParam("month", MonthText(month))
           .AddParam("success", isSuccess ? 1 : 0)
           .AddParam("error", error));
}

void DailyChallengeAnalytics::DailyChallengeError(ErrorCode code, std::string_view context,
                                                  ErrorType type) {
  // Code 5 with "month=13" becomes "5:month=13". The number follows from the order of ErrorCode,
  // so a code inserted in the middle changes what later ones mean in events.
  Send(OrvaneAnalytics::Create("dc_error")
           .AddParam("type", type)
           .AddParam("message", Beginning(std::to_string(static_cast<int>(code)) + ":" +
                                          std::string(context))));
}

}  // namespace daily_challenge
