/*
 * Describes TextSlave and its master; the copying is done in SlowLateUpdate.
 */
#include "foundation/text/TextSlave.h"

DESCRIBE(TextSlave, master)
