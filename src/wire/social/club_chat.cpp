/*
 * Explicitly instantiates the formatters for chat lines, posting, fetching and channel
 * subscriptions.
 */
#include "wire/social/club_chat.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ClubChatRecords>;
