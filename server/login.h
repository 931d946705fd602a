#pragma once

namespace server {

class Session;

// Tells a client all about its player: what has happened, and what a new day brings.
void ShowAccount(Session& session);

}  // namespace server
