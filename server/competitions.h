#pragma once

#include "wire/competitions/big_bet.h"

namespace server {

// The rooms with a high stake that are open now.
wire::List<wire::Box<wire::BigBetInfo>> BigBets();

}  // namespace server
