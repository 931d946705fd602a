/*
 * Instantiates the formatters for all records listed in DocumentRecords.
 */
#include "wire/account/documents.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::DocumentRecords>;
