#pragma once

struct FSparringOptions;

/** From the first town to the last, once for each seed: how long does it take, and what has he got by then? */
bool WalkThroughCareer(const FSparringOptions& Options);
