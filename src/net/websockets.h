#pragma once

#include <cstdint>

// WebSockets behind three plain functions, which do their work on a thread of their own.
namespace websockets {

// Never 0.
using SocketHandle = uintptr_t;
// Called on that thread.
using Notice = void (*)(SocketHandle handle);
// One whole message; the bytes last as long as the call.
using Received = void (*)(SocketHandle handle, const char* bytes, int length);

// Opens "example.org:443"; one of the notices tells how it went.
SocketHandle Connect(const char* address, Notice opened, Notice closed, Notice failed,
                     Received received);
// Sends the bytes as one message.
void Send(SocketHandle handle, const char* bytes, int length);
void Close(SocketHandle handle);

}  // namespace websockets
