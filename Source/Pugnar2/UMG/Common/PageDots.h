#pragma once

class UHorizontalBox;

/** The dots below pages that can be turned. */
namespace PageDots
{
/** In place of those that are there. A single page has none. */
void Show(UHorizontalBox* Box, int Count, int Current);
}
