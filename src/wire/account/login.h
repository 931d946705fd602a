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

  static constexpr auto wire = Fields(
      Field<&RouterJoin::userId>("UI"),
      Field<&RouterJoin::deviceId>("DI"),
      Field<&RouterJoin::os>(),
      Field<&RouterJoin::clientVersion>("cv"),
      Field<&RouterJoin::fbid>());
};
using RouterJoinMessage = Message<RouterJoin>;

// The answer. An envelope of its own that travels inside another.
struct RouterJoinAck : YRMessage {
  bool allowHybridEncryption = false;

  static constexpr auto wire = Fields(
      Field<&RouterJoinAck::allowHybridEncryption>("AHE"),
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

  static constexpr auto wire = Fields(
      Field<&UserGet::name>("nm"),
      Field<&UserGet::fbid>(),
      Field<&UserGet::email>(),
      Field<&UserGet::pnToken>("pnt"),
      Field<&UserGet::fbToken>("fbt"),
      Field<&UserGet::os>(),
      Field<&UserGet::clientVersion>("cv"),
      Field<&UserGet::appVersion>("av"),
      Field<&UserGet::referrer>("rf"),
      Field<&UserGet::networkCountryCode>("ncc"),
      Field<&UserGet::locCurrency>("lcur"),
      Field<&UserGet::adid>(),
      Field<&UserGet::idfa>(),
      Field<&UserGet::campaign>("adjc"),
      Field<&UserGet::languageCode>("lc"),
      Field<&UserGet::fbDeviceLogin>("fdl"));
};
using UserGetMessage = Message<UserGet>;

// Why the login failed.
struct UserGetErrorInfo {
  int32_t errorCode = 0;  // 1 the stored login is rejected, 2 the social login is disabled
  Text msg;

  static constexpr auto wire = Fields(
      Field<&UserGetErrorInfo::errorCode>("ER"),
      Field<&UserGetErrorInfo::msg>("MSG"));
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
