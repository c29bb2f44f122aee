#pragma once

#include <memory>

/** Calls the function only while its owner is still there: whoever is asked may answer after it has gone. */
template <typename T, typename Function>
auto WhileAlive(T* Owner, Function Callback)
{
	return [Weak = Owner->weak_from_this(), Callback](auto&&... Arguments)
	{
		if (const auto Alive = Weak.lock())
			Callback(Arguments...);
	};
}
