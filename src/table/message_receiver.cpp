/*
 * Forwards the phone's call events to VoiceChatManager as its onCall flag; listening starts in
 * OnCreated, once the Singleton base has done its own part.
 */
#include "table/message_receiver.h"

#include "engine/phone.h"
#include "engine/phone/call_monitor.h"
#include "foundation/singleton_steps.h"
#include "table/voice_chat_manager.h"

namespace game {

template class Singleton<MessageReceiver>;

void MessageReceiver::OnCreated() {
  Singleton::OnCreated();
  ThePhone().calls->onCall.Listen(*this, [this](bool on) { CallMessage(on); });
}

void MessageReceiver::CallMessage(bool isOnCall) { The<VoiceChatManager>().onCall = isOnCall; }

}  // namespace game
