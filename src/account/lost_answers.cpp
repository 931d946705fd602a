/*
 * Keeps a list of the answer codes still due for the requests in a fixed table. OnSent adds a
 * code, OnReceived strikes one out, and TakeAll reports whether any were left and empties the
 * list.
 */
#include "account/lost_answers.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

struct Question {
  std::string_view request, answer;
};
// The codes of request and answer can differ, and two requests can share an answer, as OC and OGC
// do. A request that is not listed here is not tracked.
constexpr Question kQuestions[] = {
    {"OC", "OC"},    {"OGC", "OC"},      {"OAKC", "OAKC"}, {"CAR", "CARA"},   {"DB", "DB"},
    {"GAR", "ARA"},  {"GGEAR", "GEARA"}, {"CBS", "CBS"},   {"CBSA", "CBSAA"}, {"US", "USA"},
    {"UMR", "UMRA"}, {"BGI", "BGIA"},    {"CIG", "CIGA"},  {"QR", "QR"},      {"IGP", "IGPA"},
    {"CDR", "CDR"},  {"CMDR", "CMDR"},   {"CRD", "CRD"},   {"SD", "SDA"},     {"DU", "DU"},
    {"CG", "CGA"},   {"CDM", "CDMA"},    {"COC", "COCA"},  {"LJ", "LJA"},     {"LS", "LSA"},
    {"LME", "LMA"},  {"SEH", "SEHA"},    {"SER", "SERA"},  {"RC", "RC"},
};

}  // namespace

void LostAnswers::OnSent(std::string_view request) {
  for (const Question& question : kQuestions) {
    // Keeps the view from the table, whose text lives as long as the program, and not the
    // caller's, which may not.
    if (question.request == request) awaited_.push_back(question.answer);
  }
}

void LostAnswers::OnReceived(std::string_view answer) {
  auto found = std::ranges::find(awaited_, answer);
  // Removes a single entry: after two OC requests, one OC answer leaves the other still due.
  // Answers that nobody awaits are ignored.
  if (found != awaited_.end()) awaited_.erase(found);
}

bool LostAnswers::TakeAll() { return !std::exchange(awaited_, {}).empty(); }

}  // namespace game
