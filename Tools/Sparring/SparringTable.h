#pragma once

struct FSparringOptions;

/** One row for each opponent, one column for each way to box against him. */
bool PrintTable(const FSparringOptions& Options);
