#pragma once

#include <type_traits>

#include "wire/record.h"

namespace wire {

// The envelope that every message on the router channel carries.
struct YRMessage {
  Text RouterHeader;
  Text PayloadURI;
  int32_t Sequence = 0;
  Text EncryptedPayload;
  Text EncryptedSessionKey;

  static constexpr auto wire =
      Fields(Field<&YRMessage::RouterHeader>("RH"), Field<&YRMessage::PayloadURI>("PU"),
             Field<&YRMessage::Sequence>("SQ"), Field<&YRMessage::EncryptedPayload>("EPY"),
             Field<&YRMessage::EncryptedSessionKey>("ESK"));
};

// An envelope with one payload: a record, which can then be null, or any other kind of member.
template <class T>
struct Message : YRMessage {
  std::conditional_t<Record<T>, Box<T>, T> Payload{};

  static constexpr auto wire = Fields(Field<&Message::Payload>("PY"), Base<YRMessage>());
};

using MessageRecords = Records<YRMessage>;

}  // namespace wire
