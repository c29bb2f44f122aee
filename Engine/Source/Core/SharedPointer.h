#pragma once

#include "Core/Hash.h"

#include <memory>

enum class ESPMode { NotThreadSafe, ThreadSafe };

template <typename T, ESPMode Mode = ESPMode::ThreadSafe>
class TSharedRef;

/** Shares an object that isn't a `UObject`; may be empty. */
template <typename T, ESPMode Mode = ESPMode::ThreadSafe>
class TSharedPtr
{
public:
	TSharedPtr() = default;
	TSharedPtr(std::nullptr_t) {}
	explicit TSharedPtr(T* Object) : Shared(Object) {}
	TSharedPtr(std::shared_ptr<T> Other) : Shared(MoveTemp(Other)) {}
	template <typename Other>
		requires std::is_convertible_v<Other*, T*>
	TSharedPtr(const TSharedPtr<Other, Mode>& Pointer) : Shared(Pointer.GetShared())
	{
	}
	template <typename Other>
		requires std::is_convertible_v<Other*, T*>
	TSharedPtr(const TSharedRef<Other, Mode>& Reference) : Shared(Reference.GetShared())
	{
	}

	T* Get() const { return Shared.get(); }
	T& operator*() const { return *Shared; }
	T* operator->() const
	{
		check(IsValid());
		return Shared.get();
	}
	bool IsValid() const { return Shared != nullptr; }
	explicit operator bool() const { return IsValid(); }
	void Reset() { Shared.reset(); }
	bool IsUnique() const { return Shared.use_count() == 1; }
	TSharedRef<T, Mode> ToSharedRef() const { return TSharedRef<T, Mode>(Shared); }
	const std::shared_ptr<T>& GetShared() const { return Shared; }

	template <typename Other>
	bool operator==(const TSharedPtr<Other, Mode>& Pointer) const
	{
		return Get() == Pointer.Get();
	}
	bool operator==(std::nullptr_t) const { return !IsValid(); }

private:
	std::shared_ptr<T> Shared;
};

/** Like `TSharedPtr`, but never empty. */
template <typename T, ESPMode Mode>
class TSharedRef
{
public:
	explicit TSharedRef(std::shared_ptr<T> Other) : Shared(MoveTemp(Other)) { check(Shared != nullptr); }
	template <typename Other>
		requires std::is_convertible_v<Other*, T*>
	TSharedRef(const TSharedRef<Other, Mode>& Reference) : Shared(Reference.GetShared())
	{
	}

	T& Get() const { return *Shared; }
	T& operator*() const { return *Shared; }
	T* operator->() const { return Shared.get(); }
	const std::shared_ptr<T>& GetShared() const { return Shared; }
	bool operator==(const TSharedRef& Other) const { return Shared == Other.Shared; }

private:
	std::shared_ptr<T> Shared;
};

template <typename T, ESPMode Mode = ESPMode::ThreadSafe>
class TWeakPtr
{
public:
	TWeakPtr() = default;
	template <typename Other>
	TWeakPtr(const TSharedPtr<Other, Mode>& Pointer) : Weak(Pointer.GetShared())
	{
	}
	template <typename Other>
	TWeakPtr(const TSharedRef<Other, Mode>& Reference) : Weak(Reference.GetShared())
	{
	}

	TSharedPtr<T, Mode> Pin() const { return TSharedPtr<T, Mode>(Weak.lock()); }
	bool IsValid() const { return !Weak.expired(); }
	void Reset() { Weak.reset(); }

private:
	std::weak_ptr<T> Weak;
};

template <typename T, typename... Arguments>
TSharedRef<T> MakeShared(Arguments&&... Values)
{
	if constexpr (std::is_constructible_v<T, Arguments...>)
		return TSharedRef<T>(std::make_shared<T>(Forward<Arguments>(Values)...));
	else
		return TSharedRef<T>(std::shared_ptr<T>(new T{Forward<Arguments>(Values)...}));
}

template <typename T>
TSharedRef<T> MakeShareable(T* Object)
{
	return TSharedRef<T>(std::shared_ptr<T>(Object));
}

template <typename T, ESPMode Mode>
uint32 GetTypeHash(const TSharedPtr<T, Mode>& Pointer)
{
	return GetTypeHash(Pointer.Get());
}

template <typename T>
class TUniquePtr : public std::unique_ptr<T>
{
public:
	using std::unique_ptr<T>::unique_ptr;
	T* Get() const { return this->get(); }
	bool IsValid() const { return this->get() != nullptr; }
	void Reset(T* Object = nullptr) { this->reset(Object); }
	T* Release() { return this->release(); }
};

template <typename T, typename... Arguments>
TUniquePtr<T> MakeUnique(Arguments&&... Values)
{
	return TUniquePtr<T>(new T(Forward<Arguments>(Values)...));
}
