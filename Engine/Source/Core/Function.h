#pragma once

#include "Core/CoreTypes.h"

#include <functional>

template <typename Signature>
using TFunction = std::function<Signature>;

template <typename Signature>
class TFunctionRef;

/** Calls something that outlives the call, without keeping or copying it. */
template <typename Result, typename... Arguments>
class TFunctionRef<Result(Arguments...)>
{
public:
	template <typename Callable>
		requires(!std::is_same_v<std::remove_cvref_t<Callable>, TFunctionRef>)
	TFunctionRef(Callable&& Target)
		: Object(const_cast<void*>(static_cast<const void*>(&Target))), Call([](void* Object, Arguments... Values) -> Result {
			return (*static_cast<std::remove_reference_t<Callable>*>(Object))(Forward<Arguments>(Values)...);
		})
	{
	}

	Result operator()(Arguments... Values) const { return Call(Object, Forward<Arguments>(Values)...); }

private:
	void* Object;
	Result (*Call)(void*, Arguments...);
};
