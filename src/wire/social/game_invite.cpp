/*
 * Instantiates the formatters for sent and received invitations to a table.
 */
#include "wire/social/game_invite.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::GameInviteRecords>;
