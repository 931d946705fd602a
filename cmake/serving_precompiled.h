// What every subject of the server includes, compiled once.
#include <algorithm>
#include <ctime>
#include <map>

#include "server/built_in.h"
#include "server/handlers.h"
#include "server/server.h"
