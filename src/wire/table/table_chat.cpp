/*
 * Instantiates Formatters for the chat, emoji and gift records.
 */
#include "wire/table/table_chat.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::TableChatRecords>;
