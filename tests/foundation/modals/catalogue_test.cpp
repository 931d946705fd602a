#include <gmock/gmock.h>

#include "competitions/modals.h"
#include "economy/modals.h"
#include "foundation/special_event_prefab_type.h"
#include "play/modals.h"
#include "tests/support/game/game_fixture.h"
#include "wire/account/offers.h"
#include "wire/table/game_enums.h"

namespace game {
namespace {

class CatalogueTest : public GameFixture {
 protected:
  CatalogueTest() { UserManager::Instance()->userData = std::make_unique<UserData>(); }
  UserData& User() { return *UserManager::Instance()->userData; }
  // Whether this modal was opened. One whose layout is missing is only asked for.
  bool Opens(const std::string& name) {
    bool asked = false;
    for (const std::string& error : player.TakeErrors()) asked |= error.ends_with(" " + name);
    bool open = Modals().IsModalOpenByName(name);
    Modals().Reload();
    return asked || open;
  }
};

TEST_F(CatalogueTest, EachGameModeHasItsStart) {
  using wire::GameMode;
  struct {
    GameMode mode;
    bool isTournament;
    const char* modal;
  } cases[] = {{GameMode::OneVsOne, false, "NormalGameStartModal"},
               {GameMode::FourPlayer, false, "4PlayerGameStartModal"},
               {GameMode::Private, false, "PrivateGameStartModal"},
               {GameMode::Teamup, false, "TeamupGameStartModal"},
               {GameMode::Private, true, "TournamentGameStartModal"}};
  for (const auto& [mode, isTournament, modal] : cases) {
    modals::OpenGameStartModal(mode, "", isTournament, {});
    EXPECT_TRUE(Opens(modal)) << modal;
  }
}

TEST_F(CatalogueTest, ExperimentChoosesTheStore) {
  User().experimentData = {{"ISXP", 2}};
  modals::OpenStoreModal({}, -1, false);
  EXPECT_TRUE(Opens("StoreModal"));
  User().experimentData = {{"ISXP", 1}};
  modals::OpenStoreModal({}, -1, false);
  EXPECT_TRUE(Opens("StoreModalNew"));
}

TEST_F(CatalogueTest, KillChestIsExplainedOnceItIsFull) {
  User().chestData = wire::ChestData{.ChestKillMeter = 9, .ChestKillMaxCap = 10};
  modals::OpenKillChestInfoModal(1, true);
  EXPECT_FALSE(Opens("KillChestInfoModal"));
  User().chestData.ChestKillMeter = 10;
  modals::OpenKillChestInfoModal(1, true);
  EXPECT_TRUE(Opens("KillChestInfoModal"));
}

TEST_F(CatalogueTest, UnknownSalesAndEventsOpenNothing) {
  modals::OpenSaleModal({.saleType = static_cast<wire::SaleType>(3)}, false);
  modals::OpenSpecialEventModal("no such event", SpecialEventPrefabType::KTMGameModal);
  player.Run();
  EXPECT_FALSE(Modals().IsModalOpen());
}

}  // namespace
}  // namespace game
