#pragma once

#include "Core/SharedPointer.h"
#include "Object/Function.h"
#include "Object/WeakObjectPtr.h"

#include <atomic>

/** One handler of an event. Whoever bound it can find it again by the object or by the function's name. */
class FDelegateBinding
{
public:
	virtual ~FDelegateBinding() = default;
	/** False once the object that would be called has gone. */
	virtual bool IsAlive() const = 0;

	bool IsFor(const void* Object) const { return Owner == Object && IsAlive(); }
	bool IsFor(const void* Object, const FName& Function) const { return IsFor(Object) && FunctionName == Function; }

	const void* Owner = nullptr;
	FName FunctionName;

private:
	friend class FBindingRef;

	std::atomic<int32> References = 0;
};

/**
 * Shares a handler. It counts by itself: with a shared pointer, each of the game's thousands of handlers would compile
 * one of its own.
 */
class FBindingRef
{
public:
	FBindingRef() = default;
	explicit FBindingRef(FDelegateBinding* InBinding) : Binding(InBinding) { Hold(); }
	FBindingRef(const FBindingRef& Other) : Binding(Other.Binding) { Hold(); }
	FBindingRef(FBindingRef&& Other) : Binding(std::exchange(Other.Binding, nullptr)) {}
	FBindingRef& operator=(FBindingRef Other)
	{
		Swap(Binding, Other.Binding);
		return *this;
	}
	~FBindingRef() { Release(); }

	FDelegateBinding* Get() const { return Binding; }
	FDelegateBinding* operator->() const { return Binding; }
	explicit operator bool() const { return Binding != nullptr; }

private:
	FDelegateBinding* Binding = nullptr;

	void Hold() const
	{
		if (Binding)
			++Binding->References;
	}
	void Release();
};

/** Numbers are cheaper to hand on by value, everything else by reference: each handler of an event gets the same
 * arguments. */
template <typename T>
using TPassed = std::conditional_t<std::is_scalar_v<T>, T, T&>;

template <typename Signature>
class TDelegateBinding;

template <typename Result, typename... Arguments>
class TDelegateBinding<Result(Arguments...)> : public FDelegateBinding
{
public:
	virtual Result Call(TPassed<Arguments>... Values) = 0;
	/** False, and nothing called, when the object has gone. */
	virtual bool CallIfAlive(TPassed<Arguments>... Values) = 0;
};

// Guards say whether a handler's object is still there, and hold it during the call when it can be held.

struct FNoGuard
{
	bool Hold() const { return true; }
};

struct FObjectGuard
{
	FWeakObjectPtr Object;
	bool Hold() const { return Object.IsValid(); }
};

template <typename T>
struct TSharedGuard
{
	TWeakPtr<T> Object;
	TSharedPtr<T> Hold() const { return Object.Pin(); }
};

template <typename Signature, typename Guard, typename Functor>
class TGuardedBinding;

template <typename Result, typename... Arguments, typename Guard, typename Functor>
class TGuardedBinding<Result(Arguments...), Guard, Functor> final : public TDelegateBinding<Result(Arguments...)>
{
public:
	TGuardedBinding(Guard InGuard, Functor InFunctor) : Watch(MoveTemp(InGuard)), Target(MoveTemp(InFunctor)) {}

	virtual bool IsAlive() const override { return static_cast<bool>(Watch.Hold()); }
	virtual Result Call(TPassed<Arguments>... Values) override
	{
		[[maybe_unused]] const auto Held = Watch.Hold();
		return Target(Values...);
	}
	virtual bool CallIfAlive(TPassed<Arguments>... Values) override
	{
		const auto Held = Watch.Hold();
		if (!Held)
			return false;
		Target(Values...);
		return true;
	}

private:
	Guard Watch;
	Functor Target;
};

/** The function to call by name, if it takes these types; otherwise the log says why not. */
const UFunction* FindDelegateTarget(
	const UObject* Object, const FName& FunctionName, std::initializer_list<const FTypeTag*> Types);

/** Makes handlers of all kinds. Arguments given here come after those of the event. */
template <typename Signature>
struct TBindings;

template <typename Result, typename... Arguments>
struct TBindings<Result(Arguments...)>
{
	template <typename Guard, typename Functor>
	static FBindingRef Make(Guard Watch, const void* Owner, Functor Target)
	{
		FDelegateBinding* const Binding =
			new TGuardedBinding<Result(Arguments...), Guard, Functor>(MoveTemp(Watch), MoveTemp(Target));
		Binding->Owner = Owner;
		return FBindingRef(Binding);
	}

	template <typename Class, typename Method, typename... Payload>
	static auto MethodCall(Class* Object, Method Function, Payload... Extra)
	{
		return [=](Arguments&... Values) mutable -> Result { return (Object->*Function)(Values..., Extra...); };
	}

	template <typename Class, typename Method, typename... Payload>
	static FBindingRef Raw(Class* Object, Method Function, Payload... Extra)
	{
		return Make(FNoGuard(), Object, MethodCall(Object, Function, Extra...));
	}

	template <typename Class, typename Method, typename... Payload>
	static FBindingRef Object(Class* Object, Method Function, Payload... Extra)
	{
		return Make(FObjectGuard{Object}, Object, MethodCall(Object, Function, Extra...));
	}

	template <typename Class, typename Method, typename... Payload>
	static FBindingRef Shared(const TSharedRef<Class>& Object, Method Function, Payload... Extra)
	{
		return Make(TSharedGuard<Class>{Object}, &Object.Get(), MethodCall(&Object.Get(), Function, Extra...));
	}
	template <typename Class, typename Method, typename... Payload>
	static FBindingRef Shared(const TSharedPtr<Class>& Object, Method Function, Payload... Extra)
	{
		return Shared(Object.ToSharedRef(), Function, Extra...);
	}

	template <typename Functor, typename... Payload>
	static FBindingRef Lambda(Functor Target, Payload... Extra)
	{
		return Make(
			FNoGuard(), nullptr, [=](Arguments&... Values) mutable -> Result { return Target(Values..., Extra...); });
	}

	template <typename Functor, typename... Payload>
	static FBindingRef WeakLambda(const UObject* Object, Functor Target, Payload... Extra)
	{
		return Make(FObjectGuard{Object}, Object,
			[=](Arguments&... Values) mutable -> Result { return Target(Values..., Extra...); });
	}

	/** By the name of a UFUNCTION. Null when there is none with these types. */
	static FBindingRef Function(UObject* Object, const FName& FunctionName)
	{
		const UFunction* Target = FindDelegateTarget(Object, FunctionName, {&TypeTag<std::decay_t<Arguments>>...});
		if (!Target)
			return FBindingRef();
		FBindingRef Binding = Make(FObjectGuard{Object}, Object,
			[=](Arguments&... Values) -> Result
			{
				void* const Pointers[] = {
					const_cast<void*>(static_cast<const void*>(std::addressof(Values)))..., nullptr};
				if constexpr (std::is_void_v<Result>)
				{
					Target->Invoke(Object, Pointers);
				}
				else
				{
					Result Answer{};
					Target->Invoke(Object, Pointers, &Answer);
					return Answer;
				}
			});
		Binding->FunctionName = FunctionName;
		return Binding;
	}
};
