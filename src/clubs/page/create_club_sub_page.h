#pragma once

#include <string>

#include "clubs/info/club_entry_rules.h"
#include "engine/button.h"
#include "engine/image.h"
#include "engine/input_field.h"
#include "foundation/screen.h"
