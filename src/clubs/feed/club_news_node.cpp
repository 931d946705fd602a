/*
 * Turns a line of club news into a coloured sentence and draws it. ReadNews splits the message at
 * its colons, looks for a mark in the first part and builds the text from it. Show then uses the
 * simple chip or, if there is an addition, the container with a second text, and fits its width to
 * the words.
 */
#include "clubs/feed/club_news_node.h"

#include <algorithm>
#include <vector>

#include "clubs/feed/in_order.h"
#include "engine/characters.h"
#include "engine/component_type.h"
#include "foundation/locale_manager.h"

namespace game {
namespace {

const Components<ClubNewsNode> components;

constexpr const char* kGood = "green_deep";
constexpr const char* kBad = "red_deep";
constexpr const char* kPlain = "grey_deep";

struct Mark {
  std::string_view sign;
  const char* tag;
  const char* color;
};
// Kept out of kMarks because only this mark makes use of the parts after the first colon.
constexpr Mark kJoined = {"JO", "JOIN_CLUB_MSG", kGood};
constexpr Mark kMarks[] = {{"LF", "LEFT_CLUB_MSG", kBad},
                           {"KD", "KICK_CLUB_MSG", kBad},
                           {"PM", "PROMOTE_CLUB_MSG", kPlain},
                           {"DM", "DEMOTE_CLUB_MSG", kPlain}};

std::string Sentence(std::string_view name, const char* tag) {
  return characters::Isolated(name) + " " + Localized(tag);
}

// Gives at least one part, even for an empty message, so parts[0] can be read without a test. The
// parts are views into the message and must not outlive it.
std::vector<std::string_view> Parts(std::string_view message) {
  std::vector<std::string_view> parts;
  for (size_t colon = message.find(':'); colon != message.npos; colon = message.find(':')) {
    parts.push_back(message.substr(0, colon));
    message.remove_prefix(colon + 1);
  }
  parts.push_back(message);
  return parts;
}

// Adds 60 to the text and keeps the result from 200 to 740: a text of 100 gives 200, 300 gives
// 360, and 700 gives 740.
void Fit(Object& chip, float textWidth) {
  chip.SetSize({std::clamp(textWidth + 60, 200.0f, 740.0f), chip.Size().y});
}

}  // namespace

ClubNews ReadNews(std::string_view message, std::string_view name) {
  auto parts = Parts(message);
  auto tells = [&](const Mark& mark) { return parts[0].find(mark.sign) != parts[0].npos; };
  if (tells(kJoined)) {
    ClubNews news{.text = Sentence(name, kJoined.tag), .color = kJoined.color};
    // "JO" alone has no addition, "JO:Ann" was accepted by Ann, and "JO:Ann:x" was invited by Ann.
    // The third part is only counted, not read.
    if (parts.size() < 2) return news;
    news.addition = Localized(parts.size() > 2 ? "INVITED_BY" : "ACCEPTED_BY") + " " +
                    characters::Isolated(parts[1]);
    return news;
  }
  auto mark = std::ranges::find_if(kMarks, tells);
  // A message without a known mark is shown as it came, in the default colour.
  if (mark == std::end(kMarks)) return {.text = std::string(message)};
  return {.text = LocaleManager::GetLocaleReplace(message, mark->sign, Sentence(name, mark->tag)),
          .color = mark->color};
}

void ClubNewsNode::Show(const ClubChatScrollData& line) {
  ClubNews news = ReadNews(line.message, line.name);
  bool hasAddition = !news.addition.empty();
  chip->SetActive(!hasAddition);
  subTextContainer->SetActive(hasAddition);
  Color color;
  ReadValue(news.color, color);
  Label& shown = hasAddition ? *mainText : *text;
  shown.SetText(InOrder(news.text));
  shown.SetColor(color);
  subText->SetText(news.addition);
  // The wider text decides. The second one counts only when its container is the one on show.
  Fit(hasAddition ? *subTextContainer : *chip,
      std::max(shown.PreferredWidth(), hasAddition ? subText->PreferredWidth() : 0));
}

}  // namespace game
