/*
 * Instantiates the formatters for creating, editing, finding and listing clubs.
 */
#include "wire/social/club_directory.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ClubDirectoryRecords>;
