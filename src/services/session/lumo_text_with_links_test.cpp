/*
 * Checks the marking of links and the order of their keys.
 */
#include "services/session/lumo_text_with_links.h"

#include <gtest/gtest.h>

namespace services {
namespace {

TEST(TextWithLinks, MarksTheWordsThatLeadSomewhere) {
  // Blanks around a value do not hinder the match, and the second Terms stays unmarked.
  const LumoTextWithLinks text{.message = "Read our Terms (new) and Terms",
                               .urls = {{"https://a", " Terms "}, {"https://b", "(new)"}}};
  EXPECT_EQ(text.Message(), "Read our <a>Terms</a> <a>(new)</a> and Terms");
  EXPECT_EQ(text.Urls(), (std::vector<std::string>{"https://a", "https://b"}));
}

}  // namespace
}  // namespace services
