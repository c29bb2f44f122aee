#pragma once

#include "Declarations.h"
#include "Lexer.h"

/** Throws an FHeaderError for a header beyond it. The caller fills in path and stem. */
FHeader ParseHeader(const FTokens& Tokens, std::string_view Stem);
