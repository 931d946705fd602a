#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "foundation/base_modal.h"
#include "foundation/button_action.h"
#include "foundation/singleton.h"
#include "foundation/special_event_prefab_type.h"
#include "wire/date_time.h"
#include "wire/types.h"

namespace wire {
struct ChestRewardData;
struct ClubData;
struct ClubLeagueLastResult;
struct DiceFaceData;
struct DiceReceived;
struct DonationsReceived;
struct LbEventRewardAck;
struct Sale;
enum class ChestType : int32_t;
enum class GameCurrencyType : int32_t;
enum class GameMode : int32_t;
}  // namespace wire

namespace game {

class FriendsModal;
struct CommonModalParams;
struct GameToastParams;
struct LbEventScrollData;
struct LobbyChatModalData;
struct OfflineGameEnd;
struct ProfileModalData;
enum class FriendListType : int32_t;
enum class InputModalType : int32_t;
enum class NewDiceInfoType : int32_t;
enum class StoreType : int32_t;

// Opens, stacks and closes everything that is shown over a scene.
//
// Each modal is a layout in assets/screens/Modals, made when it is first opened and kept until the
// scene changes. It goes into the scene's object tagged "ModalLayer"; without one nothing opens.
//
// There is one Open operation for each modal. It is defined in modals.cpp of its feature's folder
// and is one line long:
//
//   void ModalManager::OpenVault() { Open<VaultModal>("VaultModal"); }
class ModalManager : public Singleton<ModalManager> {
 public:
  static constexpr std::string_view PREFAB_PATH = "Prefabs/Modals/";

  // --- The stack. Keys only grow, so the top modal is the one shown last. ---
  // None when there is no such template; that is reported once.
  Object* GetModal(const std::string& name);
  // Opens it, or brings it to the front. False when the scene has no place for modals.
  bool ShowModal(Object& modal);
  // -1 when it is not open.
  int32_t GetModalIndex(const BaseModal& modal) const;
  // -1 when none is open.
  int32_t GetTopModalIndex() const;
  bool IsTopModal(const BaseModal& modal) const;
  bool IsModalOpen() const { return !activeModals_.empty(); }
  bool IsModalOpenByName(std::string_view name) const { return FindByName(name) != -1; }
  bool IsTopModalStubborn() const;
  void CloseModal(int32_t key);
  void CloseModal(const BaseModal& modal) { CloseModal(GetModalIndex(modal)); }
  void CloseModalByName(std::string_view name) { CloseModal(FindByName(name)); }
  void CloseTopModal() { CloseModal(GetTopModalIndex()); }
  void CloseLoaderModal() { CloseModalByName("LoaderModal"); }
  void CloseCommonModal() { CloseModalByName("CommonModal"); }
  // Forgets all modals, as every change of scene does.
  void Reload();

  // --- For all features ---
  void OpenCommonModal(const CommonModalParams& options);
  void OpenFloatMessage(const std::string& message);
  void OpenLoaderModal(const std::string& message);
  void OpenLevelupModal(int levelReached);
  void OpenPaymentModal(const std::string& itemStr, wire::GameCurrencyType type, int64_t count,
                        ButtonAction action);
  void OpenGameInvite(const GameToastParams& data);
  // Also while it is sliding out.
  bool IsGameToastOpen() const;
  // Whether the network is down, and the player has now been told. Callers then give up what they
  // were about to do.
  bool CanShowNetworkError(bool checkRouter);
  void ShowChatBan(int banLevel, const wire::DateTime& banTimeLeft);
  void OpenGameQuit();
  // `extra` is an int or the record that the type of modal wants, or nothing.
  void OpenSpecialEventModal(const std::string& eventID, SpecialEventPrefabType type,
                             std::any extra = {});

  // --- Account ---
  void OpenSettingsModal();
  void OpenRateusModal(const std::string& heading, const std::string& message);
  void OpenUserDataModal();

  // --- Table ---
  void OpenSnakeLadderRulesModal();
  void OpenSnakeLadderGameStartModal();

  // --- Lobby ---
  void OpenGameStartModal(wire::GameMode mode, const std::string& fbid, bool isTournament,
                          const std::map<std::string, std::vector<std::string>>& extraData);
  void OpenHowToPrivateGameModal(wire::GameMode gameMode, bool showPlayer, const std::string& fbId,
                                 bool isTourn);
  void OpenGameOffline();
  void OpenGameEndOffline(const OfflineGameEnd& offlineGameEnd);
  void OpenInputModal(const std::string& heading, const std::string& btnName, InputModalType type);

  // --- Tutorial ---
  void OpenTutorialCompletedModal();

  // --- Economy ---
  void OpenStoreModal(StoreType storeType, int bigBetIndex, bool sale);
  void OpenClubOfferInfoModal(int itemIndex);
  void OpenMiniGame();
  void OpenQuestModal();
  void OpenChestBox(wire::ChestType chestType, const wire::List<wire::ChestRewardData>& rewards,
                    int roomCost);
  void OpenKillChestRewardsModal();
  void OpenKillChestInfoModal(int pageNumber, bool final);
  void OpenKillChestRewardsAfterTimer();
  void OpenRewardBox();
  void OpenMagicChestLayer();
  void OpenPickCardLayer();
  void OpenRewardedAdsLayer();
  void OpenGemIslandLayer();
  void OpenGemInfoModal();
  void OpenVault();
  void OpenVaultInfoModal();
  void OpenMagicRollLayer();
  void OpenMagicRollInfoModal();
  void OpenRamadanSaleModal(int coins, int gems, const std::string& diceID, bool pendingPurchase);
  void OpenSaleModal(const wire::Sale& sale, bool pendingPurchase);
  void OpenNewbieOfferModal(int coins, int gems, int chestType, const std::string& diceId,
                            const std::string& packageId, bool pendingPurchase);

  // --- Dice ---
  void OpenCollectionModal();
  void OpenDiceCollectionLayer();
  void OpenDiceReceiveModal(const wire::List<wire::DiceReceived>& dices);
  void OpenDiceFaceRecieveModal(const wire::DiceFaceData& diceFace);
  void OpenDiceInfoModal(const std::string& id);
  void OpenNewDiceInfoModal(const std::string& diceID, const std::string& diceName,
                            NewDiceInfoType type, bool isTutorial);
  void OpenDiceCollectionInfoModal(int page);
  void OpenCraftAnimationModal(const std::string& baseDiceId, const std::string& craftDiceId,
                               int count, int coins, int gemCount, int cp);
  void OpenDiceSelectModal(const std::string& id);
  void OpenTeachUndoModal();
  void OpenDiceUnlockModal(const wire::List<wire::Text>& diceIds, int cp);

  // --- Social ---
  void OpenProfileModal(const ProfileModalData& data);
  // Of somebody about whom the server has yet to be asked.
  void OpenProfileModal(std::function<void()> ask);
  void OpenProfileSettingsModal();
  void OpenLobbyChatModal(const LobbyChatModalData& data);
  void OpenChooseAvatarModal();
  void OpenChooseLangModal();
  void OpenCountryChangeModal(bool calledFromClubPage);
  void OpenChatReportConfirmModal(const std::string& gameCode, const std::string& message);
  FriendsModal* OpenFriendModal();
  void OpenFacebookBenefits(const std::string& heading);
  void OpenFacebookPermission(const std::string& heading);
  void OpenFbInviteShare(const std::string& heading);
  void OpenSimpleFriendList(FriendListType friendListType, const std::string& heading,
                            const std::string& btmMessage, const std::string& btnName,
                            const std::string& diceId, const std::string& openFbid = {});
  void OpenReferralModal(int countGems, int countFriends);
  void OpenRefereeModal(int countGems);
  void OpenReferralInfoModal(int countGems, const std::string& inviteCode);
  void OpenGiftModal(int playerIndex);
  void OpenVoiceChatModal();

  // --- Clubs ---
  void OpenClubLeagueResultModal(int gems, int coins, int oldLeague, int newLeague, int lastRank);
  void OpenChooseClubBadgeModal();
  void OpenClubCreateSuccesModal();
  void OpenClubEditModal();
  void OpenChooseDiceRequestModal();
  void OpenDonationRecieveModal(const wire::List<wire::DonationsReceived>& donations);
  void OpenClubOfferPaymentModal(const std::string& userGems, const std::string& pkgId,
                                 ButtonAction action);
  void OpenClubInfoModal(const std::string& clubCode);
  void OpenClubLeaveModal();
  void OpenClubRequestsModal(const wire::ClubData& cd);
  void OpenChooseLanguageModal();
  void OpenLastLeagueModal(const wire::ClubLeagueLastResult& clr);
  void OpenClubLeagueInfoModal(int pageNo);
  void OpenClubLeaguePrizeInfoModal(int league);

  // --- Competitions ---
  void OpenLeagueModal();
  void OpenLeagueInfoModal();
  void OpenLeague();
  void OpenLastLeagueResult();
  void OpenTournamentInfoModal(bool showStartBtn);
  void OpenLbEventRewardModal(const wire::LbEventRewardAck& rewardAck);
  void OpenLbEventInfoModal(const LbEventScrollData& eventData);
  void OpenBigBetModal();
  void OpenBigBetInfoModal();

  void OnCreated() override;

 private:
  // Opens a modal and then hands it what it shows. None when it did not open.
  template <class Modal, class... Args>
  Modal* Open(const std::string& name, Args&&... args) {
    Object* object = OpenTemplate(name);
    Modal* modal = object ? object->Get<Modal>() : nullptr;
    if (!modal) return nullptr;
    static_assert(!(std::is_pointer_v<std::remove_cvref_t<Args>> || ...),
                  "it may begin anew when the pointer leads nowhere");
    modal->FillWith([modal, ... data = std::decay_t<Args>(args)] { modal->Initialize(data...); });
    return modal;
  }
  // Opens a modal that needs no data.
  Object* OpenTemplate(const std::string& name);

  // The key of an open modal; -1 when none is open.
  int32_t FindByName(std::string_view name) const;
  Object* Cached(const std::string& key) const;
  // Shows a modal of a special event and hands it its data. Templates of other kinds do nothing.
  void PresentSpecialEvent(Object& modal, const std::string& eventID, const std::any& extra);

  int32_t modalZOrder_ = 0;
  std::map<int32_t, Ref<BaseModal>> activeModals_;
  std::unordered_map<std::string, Ref<Object>> cachedModals_;
  std::set<std::string> missing_;
};

}  // namespace game
