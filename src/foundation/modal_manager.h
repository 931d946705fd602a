#pragma once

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

namespace game {

struct CommonModalParams;

// Opens, stacks and closes everything that is shown over a scene.
//
// Each modal is a layout in assets/screens/Modals, made when it is first opened and kept until the
// scene changes. It goes into the scene's object tagged "ModalLayer"; without one nothing opens.
//
// Each folder of the game names its own dialogs in its modals.h, and opens them in one line:
//
//   void OpenVault() { The<ModalManager>().Open<VaultModal>("VaultModal"); }
class ModalManager : public Singleton<ModalManager> {
 public:
  static constexpr std::string_view PREFAB_PATH = "Prefabs/Modals/";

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

  // --- The stack. Keys only grow, so the top modal is the one shown last. ---
  // None when there is no such template; that is reported once.
  Object* GetModal(const std::string& name);
  // The one that was made under this key, if any. Other templates than those of this folder are
  // made and kept under keys of their own.
  Object* Cached(const std::string& key) const;
  Object& Make(const std::string& key, const Template& source);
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
  // It takes the place of the one before.
  void OpenCommonModal(const CommonModalParams& options);
  // The same dialog as a modal of its own. Whatever else is said or asked meanwhile opens over it,
  // and leaves it there; CloseModalByName closes it.
  void OpenNotice(const std::string& name, const CommonModalParams& options);
  void OpenFloatMessage(const std::string& message);
  void OpenLoaderModal(const std::string& message);
  void OpenGameQuit();

  void OnCreated() override;

 private:
  // The key of an open modal; -1 when none is open.
  int32_t FindByName(std::string_view name) const;

  int32_t modalZOrder_ = 0;
  std::map<int32_t, Ref<BaseModal>> activeModals_;
  std::unordered_map<std::string, Ref<Object>> cachedModals_;
  std::set<std::string> missing_;
};

// A line that soon goes by itself.
inline void FloatMessage(std::string_view tag) {
  The<ModalManager>().OpenFloatMessage(std::string(tag));
}
// For the button of a message.
void CloseMessage(Button*);

}  // namespace game
