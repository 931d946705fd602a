/*
 * Asks for permission and registers the channel, then schedules and cancels the game's reminders
 * through the phone's notification service. Initialize has to come before the first
 * SendNotification, which names the same channel.
 */
#include "services/local_notification.h"

#include "engine/phone.h"
#include "engine/phone/notifications.h"
#include "engine/phone/permissions.h"
#include "foundation/singleton_steps.h"

namespace game {

template class Singleton<LocalNotification>;

namespace {

constexpr char kChannel[] = "local_notif";

Notifications& Service() { return *ThePhone().notifications; }

}  // namespace

void LocalNotification::Initialize() {
  ThePhone().permissions->Request(Permission::kNotifications);
  // Android drops a notification whose channel isn't registered. It also keeps a channel's
  // importance, lights and vibration as first created, so changing them here doesn't reach
  // installed games under the same id.
  Service().RegisterChannel({.id = kChannel,
                             .name = "Pawnhall Notification Channel",
                             .description = "Pawnhall Local notifications",
                             .important = true,
                             .lights = true,
                             .vibrates = true});
}

int LocalNotification::SendNotification(int id, const std::string& title,
                                        const std::string& message, double delaySeconds,
                                        Color color) {
  return Service().Schedule(id, {.channel = kChannel,
                                 .title = title,
                                 .text = message,
                                 .delaySeconds = delaySeconds,
                                 .color = color,
                                 .smallIcon = "ic_notif_small",
                                 .largeIcon = "app_icon"});
}

void LocalNotification::CancelAllNotification() { Service().CancelAllScheduled(); }

}  // namespace game
