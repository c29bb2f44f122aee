#pragma once

#include "Core/String.h"

/**
 * The file with the authorities that may vouch for a server, in the saved folder. It is written once; who needs others
 * may replace it.
 */
FString PrepareCertificateFile();
