/*
 * Binds event handlers by an object and the name of its function. The binding macros at the end
 * pass a written method on twice: as itself, which the templates use only to check its arguments
 * at compile time, and as text, which FunctionNameFrom cuts down to the bare name. The single
 * delegate wraps one such binding, while the multicast one keeps a list and looks for duplicates
 * before it adds.
 */
#pragma once

#include "Object/MulticastDelegate.h"

/** "OnHit" from the text "&UBoxer::OnHit". */
constexpr const TCHAR* FunctionNameFrom(const TCHAR* Method)
{
	// Each separator moves Name behind it, so the last one wins: "&UShop::OnBuyClicked" shrinks to
	// "UShop::OnBuyClicked", ":OnBuyClicked" and at last "OnBuyClicked". Text without a separator
	// comes back whole.
	const TCHAR* Name = Method;
	for (; *Method; ++Method)
		if (*Method == ':' || *Method == '&' || *Method == ' ')
			Name = Method + 1;
	return Name;
}

/** One handler, bound by the name of its UFUNCTION, so that content can bind, too. */
template <typename Signature>
class TDynamicDelegate;

template <typename Result, typename... Arguments>
class TDynamicDelegate<Result(Arguments...)>
{
public:
	template <typename Class, typename Method>
	void BindNamed(Class* Object, Method, const TCHAR* FunctionName)
	{
		// Arguments are tested as lvalues, because Execute hands on its own named parameters.
		static_assert(std::is_invocable_v<Method, Class*, Arguments&...>,
			"The function takes other arguments than the event has");
		BindUFunction(Object, FunctionName);
	}
	void BindUFunction(UObject* Object, const FName& FunctionName) { Delegate.BindUFunction(Object, FunctionName); }

	void Unbind() { Delegate.Unbind(); }
	void Clear() { Unbind(); }
	bool IsBound() const { return Delegate.IsBound(); }
	bool IsBoundToObject(const void* Object) const { return Delegate.IsBoundToObject(Object); }
	UObject* GetUObject() const
	{
		return IsBound() ? static_cast<UObject*>(const_cast<void*>(Delegate.GetBinding()->Owner)) : nullptr;
	}
	FName GetFunctionName() const { return Delegate.GetBinding() ? Delegate.GetBinding()->FunctionName : NAME_None; }

	Result Execute(Arguments... Values) const { return Delegate.Execute(Values...); }
	bool ExecuteIfBound(Arguments... Values) const { return Delegate.ExecuteIfBound(Values...); }

	const TDelegate<Result(Arguments...)>& GetDelegate() const { return Delegate; }

private:
	TDelegate<Result(Arguments...)> Delegate;
};

/** Any number of handlers, each an object and the name of its UFUNCTION, and each only once. The newest is called
 * first. */
template <typename Signature>
class TDynamicMulticastDelegate;

// The private base hides the ways to add lambdas and raw methods, so every entry has an owner and
// a function name to compare.
template <typename... Arguments>
class TDynamicMulticastDelegate<void(Arguments...)> : private TMulticastDelegate<void(Arguments...)>
{
	using Super = TMulticastDelegate<void(Arguments...)>;

public:
	using Super::Broadcast;
	using Super::Clear;
	using Super::IsBound;
	using Super::RemoveAll;

	template <typename Class, typename Method>
	void AddNamed(Class* Object, Method, const TCHAR* FunctionName)
	{
		static_assert(std::is_invocable_v<Method, Class*, Arguments&...>,
			"The function takes other arguments than the event has");
		AddUFunction(Object, FunctionName);
	}
	void AddUFunction(UObject* Object, const FName& FunctionName)
	{
		// A second add of the same pair changes nothing, so the handler keeps its old place in the
		// calling order.
		if (!Contains(Object, FunctionName))
			Super::AddUFunction(Object, FunctionName);
	}
	void Add(const TDynamicDelegate<void(Arguments...)>& Delegate)
	{
		// An unbound delegate adds nothing. From a bound one only the object and the name are
		// taken, so it passes the same check for duplicates.
		if (Delegate.IsBound())
			AddUFunction(Delegate.GetUObject(), Delegate.GetFunctionName());
	}

	void Remove(const UObject* Object, const FName& FunctionName)
	{
		this->RemoveIf([&](const auto& Entry)
			{ return Entry.Binding->Owner == Object && Entry.Binding->FunctionName == FunctionName; });
	}
	bool Contains(const UObject* Object, const FName& FunctionName) const
	{
		return Super::Contains([&](const auto& Entry) { return Entry.Binding->IsFor(Object, FunctionName); });
	}
};

// The name comes from the method as it is written: `OnClicked.AddDynamic(this, &UShop::OnBuyClicked)`.
#define AddDynamic(Object, Method) AddNamed(Object, Method, FunctionNameFrom(TEXT(#Method)))
// Does the same as AddDynamic, for AddUFunction already refuses duplicates.
#define AddUniqueDynamic(Object, Method) AddNamed(Object, Method, FunctionNameFrom(TEXT(#Method)))
// Uses only the text of Method, as IsAlreadyBound does, so its arguments aren't compared with the
// event's.
#define RemoveDynamic(Object, Method) Remove(Object, FunctionNameFrom(TEXT(#Method)))
#define IsAlreadyBound(Object, Method) Contains(Object, FunctionNameFrom(TEXT(#Method)))
#define BindDynamic(Object, Method) BindNamed(Object, Method, FunctionNameFrom(TEXT(#Method)))
