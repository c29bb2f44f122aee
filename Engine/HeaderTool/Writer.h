#pragma once

#include "Declarations.h"

/** What GENERATED_BODY() means in each class of this header. */
std::string WriteGeneratedHeader(const std::string& Module, const FHeader& Header);

/** Registration of everything in these headers, and the bodies of their remote calls and events. */
std::string WriteGeneratedSource(const std::string& Module, const std::vector<const FHeader*>& Headers);
