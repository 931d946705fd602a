/*
 * Stateless helpers that cut texts and place or switch objects. The Change methods add to a local
 * position, while the Update ones replace one coordinate and keep the other.
 */
#include "foundation/yr_helper.h"

#include "engine/characters.h"
#include "engine/object.h"

namespace game {

std::string YrHelper::GetUntilOrEmpty(std::string_view text, std::string_view stopAt) {
  size_t at = text.find(stopAt);
  return std::string(at == text.npos ? "" : text.substr(0, at));
}

std::string YrHelper::GetTextThreeDotFormat(std::string_view text, int limit) {
  // Here every text, even a shorter or an empty one, becomes just the dots.
  if (limit <= 3) return "...";
  // Counts characters and not bytes, so a text in a multi-byte script isn't cut too early.
  if (characters::Count(text) <= size_t(limit)) return std::string(text);
  return std::string(characters::First(text, limit - 1)) + "...";
}

void YrHelper::ChangeLocalPosX(Object& object, float x) {
  object.SetLocalPosition(object.LocalPosition() + Vec2{x, 0});
}
void YrHelper::ChangeLocalPosY(Object& object, float y) {
  object.SetLocalPosition(object.LocalPosition() + Vec2{0, y});
}
void YrHelper::UpdateLocalPosX(Object& object, float x) {
  object.SetLocalPosition({x, object.LocalPosition().y});
}
void YrHelper::UpdateLocalPosY(Object& object, float y) {
  object.SetLocalPosition({object.LocalPosition().x, y});
}

void YrHelper::ShowCorrectThreeBtnView(Object& parent) {
  for (const char* name : {"whatsapp_btn", "fb_more", "share_btn", "fb_long_more"}) {
    // A button that isn't found is skipped. The last name is the one switched off, which leaves
    // three.
    if (Object* button = parent.Find(name)) button->SetActive(button->name != "fb_long_more");
  }
}

}  // namespace game
