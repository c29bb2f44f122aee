#pragma once

struct FSparringOptions;

/** From one town to the next, once for each seed: how often does it take more than one try? */
bool WalkThroughCareer(const FSparringOptions& Options);
