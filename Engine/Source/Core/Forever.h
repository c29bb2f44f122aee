#pragma once

#include <utility>

/**
 * Made once and never destroyed, for what threads and other objects may still ask for after the end of `main`:
 *
 *     static auto& Known = MakeForever<TMap<FString, FFontFace*>>();
 */
template <typename T, typename... Arguments>
T& MakeForever(Arguments&&... Values)
{
	return *new T(std::forward<Arguments>(Values)...);
}
