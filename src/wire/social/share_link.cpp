#include "wire/social/share_link.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ShareLinkRecords>;
