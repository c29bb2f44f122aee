/*
 * Stores one callable behind its signature, so that the caller needn't know whether it is a
 * method, a lambda or a function found by name. The Create functions let TBindings build the
 * fitting kind of binding, the Bind functions put such a one in place of the current one, and the
 * Execute functions call it. Copies of a delegate share one binding, and with it whatever a lambda
 * keeps between calls.
 */
#pragma once

#include "Object/DelegateBinding.h"

/** Names one handler of an event, so that it can be removed. */
class FDelegateHandle
{
public:
	FDelegateHandle() = default;
	static FDelegateHandle GenerateNewHandle();

	bool IsValid() const { return Id != 0; }
	/* A multicast list marks an entry as removed this way. */
	void Reset() { Id = 0; }
	bool operator==(const FDelegateHandle& Other) const = default;
	friend uint32 GetTypeHash(const FDelegateHandle& Handle) { return GetTypeHash(Handle.Id); }

private:
	uint64 Id = 0;
};

/** One handler, or none. It may be replaced while it runs. */
template <typename Signature>
class TDelegate;

template <typename Result, typename... Arguments>
class TDelegate<Result(Arguments...)>
{
	using FBindings = TBindings<Result(Arguments...)>;

public:
	TDelegate() = default;

	/* Takes the object, the method and any extra arguments. The object is watched but not kept
	   alive, and once it has gone the delegate counts as unbound. */
	template <typename... Parameters>
	static TDelegate CreateUObject(Parameters&&... Values)
	{
		return TDelegate(FBindings::Object(Forward<Parameters>(Values)...));
	}
	/* Nothing watches the object here: IsBound stays true after it has gone, so unbind before
	   destroying it. */
	template <typename... Parameters>
	static TDelegate CreateRaw(Parameters&&... Values)
	{
		return TDelegate(FBindings::Raw(Forward<Parameters>(Values)...));
	}
	/* The shared pointer must not be null. It is held weakly and pinned only during a call. */
	template <typename... Parameters>
	static TDelegate CreateSP(Parameters&&... Values)
	{
		return TDelegate(FBindings::Shared(Forward<Parameters>(Values)...));
	}
	/* Has no owner, so IsBoundToObject doesn't find it by an object it captured. */
	template <typename... Parameters>
	static TDelegate CreateLambda(Parameters&&... Values)
	{
		return TDelegate(FBindings::Lambda(Forward<Parameters>(Values)...));
	}
	/* The object given first only guards the lambda and isn't passed to it. */
	template <typename... Parameters>
	static TDelegate CreateWeakLambda(Parameters&&... Values)
	{
		return TDelegate(FBindings::WeakLambda(Forward<Parameters>(Values)...));
	}
	template <typename... Parameters>
	static TDelegate CreateStatic(Parameters&&... Values)
	{
		return CreateLambda(Forward<Parameters>(Values)...);
	}
	/* Unbound when no function of that name takes these arguments. The log says why. */
	static TDelegate CreateUFunction(UObject* Object, const FName& FunctionName)
	{
		return TDelegate(FBindings::Function(Object, FunctionName));
	}

	template <typename... Parameters>
	void BindUObject(Parameters&&... Values)
	{
		*this = CreateUObject(Forward<Parameters>(Values)...);
	}
	template <typename... Parameters>
	void BindRaw(Parameters&&... Values)
	{
		*this = CreateRaw(Forward<Parameters>(Values)...);
	}
	template <typename... Parameters>
	void BindSP(Parameters&&... Values)
	{
		*this = CreateSP(Forward<Parameters>(Values)...);
	}
	template <typename... Parameters>
	void BindLambda(Parameters&&... Values)
	{
		*this = CreateLambda(Forward<Parameters>(Values)...);
	}
	template <typename... Parameters>
	void BindWeakLambda(Parameters&&... Values)
	{
		*this = CreateWeakLambda(Forward<Parameters>(Values)...);
	}
	template <typename... Parameters>
	void BindStatic(Parameters&&... Values)
	{
		*this = CreateStatic(Forward<Parameters>(Values)...);
	}
	void BindUFunction(UObject* Object, const FName& FunctionName) { *this = CreateUFunction(Object, FunctionName); }

	void Unbind() { Binding = FBindingRef(); }
	bool IsBound() const { return Binding && Binding->IsAlive(); }
	bool IsBoundToObject(const void* Object) const { return Binding && Binding->IsFor(Object); }

	/** Somebody must be bound. */
	Result Execute(Arguments... Values) const
	{
		check(IsBound());
		/* The handler may rebind or destroy this delegate. Without this reference its captured
		   values would go while it still runs. */
		const FBindingRef Kept = Binding;
		return Get(Kept)->Call(Values...);
	}
	/** False when nobody is bound. */
	bool ExecuteIfBound(Arguments... Values) const
	{
		const FBindingRef Kept = Binding;
		/* Tests and calls in one step, so a shared object can't go in between. A result of the
		   handler is dropped. */
		return Kept && Get(Kept)->CallIfAlive(Values...);
	}

	const FBindingRef& GetBinding() const { return Binding; }

private:
	FBindingRef Binding;

	explicit TDelegate(FBindingRef InBinding) : Binding(MoveTemp(InBinding)) {}

	static auto Get(const FBindingRef& Binding)
	{
		/* The cast holds because a binding gets in only through TBindings of this same signature. */
		return static_cast<TDelegateBinding<Result(Arguments...)>*>(Binding.Get());
	}
};

using FSimpleDelegate = TDelegate<void()>;
