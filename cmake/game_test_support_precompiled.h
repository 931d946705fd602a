// What most tests of the game include, compiled once.
#include "account/config_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "tests/support/game/player.h"
