/*
 * Stores a finished social login in the preferences, from where the next connection takes it. The
 * id and the token come from the network, the name and the email from its answer.
 */
#include "social/social_profile.h"

#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "wire/formatter.h"
#include "wire/json.h"

template struct wire::Formatters<wire::Records<game::SocialProfile>>;

namespace game {

bool KeepSocialLogin(std::string_view answer) {
  auto token = ThePhone().social->Token();
  SocialProfile profile;
  // Every check comes before the first write, so a failure leaves the earlier login whole.
  if (!token || token->text.empty() || !wire::FromJson(answer, profile)) return false;
  YRPlayerPrefs::SetString(Prefs::Fbid, token->userId);
  YRPlayerPrefs::SetString(Prefs::FbToken, token->text);
  YRPlayerPrefs::SetString(Prefs::Name, profile.firstName);
  YRPlayerPrefs::SetString(Prefs::UserId, "");
  if (!profile.email.IsNull()) YRPlayerPrefs::SetString(Prefs::Email, profile.email);
  return true;
}

}  // namespace game
