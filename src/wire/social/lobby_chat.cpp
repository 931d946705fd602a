/*
 * Instantiates the formatters for friends' chat, its mute settings and reports.
 */
#include "wire/social/lobby_chat.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::LobbyChatRecords>;
