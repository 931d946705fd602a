#pragma once

#include "wire/message.h"

namespace wire {

// Opens the conversation on every new connection.
struct RouterJoin {
  Text userId;
  Text deviceId;
  int32_t os = 0;  // 1 Android, 2 iPhone, 0 other
  int32_t clientVersion = 0;
  Text fbid;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userId>("UI"),
      Field<&T::deviceId>("DI"),
      Field<&T::os>(),
      Field<&T::clientVersion>("cv"),
      Field<&T::fbid>());
};
using RouterJoinMessage = Message<RouterJoin>;

// The answer. An envelope of its own that travels inside another.
struct RouterJoinAck : YRMessage {
  bool allowHybridEncryption = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::allowHybridEncryption>("AHE"),
      Base<YRMessage>());
};
using RouterJoinAckMessage = Message<RouterJoinAck>;

// Logs the player in.
struct UserGet {
  Text name;
  Text fbid;
  Text email;
  Text pnToken;
  Text fbToken;
  int32_t os = 0;  // as in RouterJoin
  int32_t clientVersion = 0;
  Text appVersion;
  Text referrer;  // code of the link that led to the installation
  Text networkCountryCode;
  Text locCurrency;  // always null
  Text adid;
  Text idfa;      // advertising id
  Text campaign;  // of the installation
  Text languageCode;
  bool fbDeviceLogin = false;  // the social login is bypassed

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::name>("nm"),
      Field<&T::fbid>(),
      Field<&T::email>(),
      Field<&T::pnToken>("pnt"),
      Field<&T::fbToken>("fbt"),
      Field<&T::os>(),
      Field<&T::clientVersion>("cv"),
      Field<&T::appVersion>("av"),
      Field<&T::referrer>("rf"),
      Field<&T::networkCountryCode>("ncc"),
      Field<&T::locCurrency>("lcur"),
      Field<&T::adid>(),
      Field<&T::idfa>(),
      Field<&T::campaign>("adjc"),
      Field<&T::languageCode>("lc"),
      Field<&T::fbDeviceLogin>("fdl"));
};
using UserGetMessage = Message<UserGet>;

// Why the login failed.
struct UserGetErrorInfo {
  int32_t errorCode = 0;  // 1 the stored login is rejected, 2 the social login is disabled
  Text msg;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ER"),
      Field<&T::msg>("MSG"));
};
using UserGetError = Message<UserGetErrorInfo>;

using LoginRecords = Records<
    RouterJoin,
    RouterJoinMessage,
    RouterJoinAck,
    RouterJoinAckMessage,
    UserGet,
    UserGetMessage,
    UserGetErrorInfo,
    UserGetError>;

}  // namespace wire
