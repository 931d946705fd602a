/*
 * Walks through the active objects of a world and collects what is wrong with them. Some things
 * are complaints at once, such as a text with a gap; others are doubts, which become complaints
 * only when look after look finds them for more than kPatience. Look empties the lists, lets Visit
 * and LookAtDialogs fill them, and then weighs the doubts against since_, the one record of time
 * between looks.
 */
#include "tests/support/game/watcher.h"

#include <algorithm>

#include "engine/label.h"
#include "engine/world.h"
#include "foundation/base_modal.h"
#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"
#include "foundation/widgets/waiting.h"

namespace tests {
namespace {

using engine::Object;

// Answers and animations take their time.
constexpr double kPatience = 60;

// Names the direct parent only, not the whole way up; a root stands alone.
std::string PathOf(const Object& object) {
  return (object.Parent() ? object.Parent()->name + "/" : "") + object.name;
}

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsCapital(char c) { return c >= 'A' && c <= 'Z'; }

// The tag of a text, such as "NOT_ENOUGH_COINS", which nobody has translated.
bool IsTag(std::string_view text) {
  // The underscore is looked for first: it keeps plain words like "OK" out, and proves that
  // text[0] exists.
  return text.find('_') != text.npos && IsCapital(text[0]) &&
         std::ranges::all_of(text, [](char c) { return IsCapital(c) || IsDigit(c) || c == '_'; });
}

// Something that should have been filled in.
bool HasGap(std::string_view text) {
  // Finds "{0}" but not "{10}" or "{name}": exactly one digit must stand between the braces.
  for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1)) {
    if (at + 2 < text.size() && IsDigit(text[at + 1]) && text[at + 2] == '}') return true;
  }
  return text.find("NEW TEXT") != text.npos;
}

}  // namespace

std::vector<std::string> Watcher::Look(const engine::World& world, double now) {
  texts_.clear();
  complaints_.clear();
  doubts_.clear();
  for (Object* root : world.Roots()) Visit(*root);
  LookAtDialogs(world);
  // Built anew from this look's doubts, so one that was absent even once loses its start and
  // counts from zero again.
  std::map<Complaint, double> since;
  for (const Complaint& doubt : doubts_) {
    auto before = since_.find(doubt);
    since[doubt] = before == since_.end() ? now : before->second;
    // First seen at 100, a doubt is still fine at 160 and a complaint at 161, and at each later
    // look while it lasts.
    if (now - since[doubt] > kPatience) complaints_.push_back(doubt.second);
  }
  since_ = std::move(since);
  return complaints_;
}

void Watcher::Visit(Object& object) {
  // Comes before the test for activity, so that a destroyed object is reported even when it is
  // hidden.
  if (object.IsDestroyed()) complaints_.push_back(PathOf(object) + " is destroyed and still there");
  if (!object.IsActive()) return;
  // "Coin(Clone)" is noted as "Coin"; a name without the suffix stays whole.
  shown_.insert(object.name.substr(0, object.name.find("(Clone)")));
  if (object.Get<game::Waiting>()) Doubt(object, PathOf(object) + " waits without end");
  if (auto* label = object.Get<engine::Label>(); label && !label->GetText().empty()) {
    const std::string& text = label->GetText();
    texts_ += text + "\n";
    if (IsTag(text) || HasGap(text)) complaints_.push_back(PathOf(object) + " says " + text);
  }
  for (size_t i = 0; i < object.ChildCount(); ++i) Visit(object.Child(i));
}

// Those that are open stand in the order in which the back key closes them, and those that were
// closed go away.
void Watcher::LookAtDialogs(const engine::World& world) {
  const Object* layer = world.FindByTag("ModalLayer");
  if (!layer) return;
  const auto& modals = game::The<game::ModalManager>();
  if (game::The<game::WaitlistManager>().IsWaitlistPaused() && !modals.IsModalOpen())
    Doubt(*layer, "popups are held back by nothing");
  int32_t last = -1;
  for (size_t i = 0; i < layer->ChildCount(); ++i) {
    const Object& object = layer->Child(i);
    auto* modal = object.Get<game::BaseModal>();
    if (!modal || !object.IsActive()) continue;
    // Indices 0, 2, 1 from back to front raise a doubt about the third. A closed dialog has -1 and
    // leaves last as it was.
    int32_t index = modals.GetModalIndex(*modal);
    if (index == -1) {
      Doubt(object, object.name + " was closed and is still there");
    } else if (index < last) {
      Doubt(object, object.name + " hides what was opened before it");
    }
    last = std::max(last, index);
  }
}

}  // namespace tests
