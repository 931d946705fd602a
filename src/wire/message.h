#pragma once

#include <string_view>
#include <type_traits>
#include <utility>

#include "wire/json.h"
#include "wire/record.h"

namespace wire {

// The envelope that every message on the router channel carries.
struct YRMessage {
  Text RouterHeader;
  Text PayloadURI;
  int32_t Sequence = 0;
  Text EncryptedPayload;
  Text EncryptedSessionKey;

  template <class T>
  static constexpr auto wire =
      Fields(Field<&T::RouterHeader>("RH"), Field<&T::PayloadURI>("PU"),
             Field<&T::Sequence>("SQ"), Field<&T::EncryptedPayload>("EPY"),
             Field<&T::EncryptedSessionKey>("ESK"));
};

// An envelope with one payload: a record, which can then be null, or any other kind of member.
template <class T>
struct Message : YRMessage {
  std::conditional_t<Record<T>, Box<T>, T> Payload{};

  template <class M>
  static constexpr auto wire = Fields(Field<&M::Payload>("PY"), Base<YRMessage>());
};

// None when the message has no payload, or can't be read.
template <Record T>
Box<T> ReadPayload(std::string_view json) {
  Message<T> message;
  FromJson(json, message);
  return std::move(message.Payload);
}

using MessageRecords = Records<YRMessage>;

}  // namespace wire
