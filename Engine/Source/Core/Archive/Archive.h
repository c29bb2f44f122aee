#pragma once

#include "Core/Color.h"
#include "Core/DateTime.h"
#include "Core/Map.h"
#include "Core/Name.h"
#include "Core/Rotator.h"
#include "Core/Set.h"

/**
 * Bytes to read from or to write to, little-endian; the same `Archive << Value` does both.
 * After an error nothing more is read: values keep what they had, and lists are empty.
 */
class FArchive : FNoncopyable
{
public:
	virtual ~FArchive() = default;

	/** Reads or writes exactly so many bytes, or sets the error. */
	virtual void Serialize(void* Data, int64 Length) = 0;
	virtual int64 Tell() const = 0;
	virtual void Seek(int64 Place) = 0;
	virtual int64 TotalSize() const = 0;
	bool AtEnd() const { return Tell() >= TotalSize(); }

	bool IsLoading() const { return bLoading; }
	bool IsSaving() const { return !bLoading; }
	bool IsError() const { return bError; }
	void SetError() { bError = true; }

	/**
	 * The number of elements that follow. One that can't be, because it is negative or too few bytes are left for it,
	 * sets the error and becomes 0.
	 */
	int32 SerializeCount(int32 Count, int64 LeastElementSize = 1);

protected:
	explicit FArchive(bool bInLoading) : bLoading(bInLoading) {}

private:
	const bool bLoading;
	bool bError = false;
};

/** Values that lie in memory as they lie in the archive. */
template <typename T>
concept CPlainArchived = (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) || std::is_enum_v<T>;

template <CPlainArchived T>
FArchive& operator<<(FArchive& Archive, T& Value)
{
	Archive.Serialize(&Value, sizeof(T));
	return Archive;
}

/** Takes 32 bits; any of them makes it true. */
FArchive& operator<<(FArchive& Archive, bool& bValue);
/** A count with the final zero, then 8-bit characters, or UTF-16 when the count is negative. */
FArchive& operator<<(FArchive& Archive, FString& Text);
FArchive& operator<<(FArchive& Archive, FName& Name);
FArchive& operator<<(FArchive& Archive, FDateTime& Date);
FArchive& operator<<(FArchive& Archive, FTimespan& Span);

inline FArchive& operator<<(FArchive& Archive, FVector2D& V)
{
	return Archive << V.X << V.Y;
}
inline FArchive& operator<<(FArchive& Archive, FVector& V)
{
	return Archive << V.X << V.Y << V.Z;
}
inline FArchive& operator<<(FArchive& Archive, FRotator& R)
{
	return Archive << R.Pitch << R.Yaw << R.Roll;
}
inline FArchive& operator<<(FArchive& Archive, FColor& C)
{
	return Archive << C.B << C.G << C.R << C.A;
}
inline FArchive& operator<<(FArchive& Archive, FLinearColor& C)
{
	return Archive << C.R << C.G << C.B << C.A;
}

template <typename KeyType, typename ValueType>
FArchive& operator<<(FArchive& Archive, TPair<KeyType, ValueType>& Pair)
{
	return Archive << Pair.Key << Pair.Value;
}

template <typename T>
FArchive& operator<<(FArchive& Archive, TArray<T>& Elements)
{
	constexpr bool bPlain = CPlainArchived<T>;
	const int32 Count = Archive.SerializeCount(Elements.Num(), bPlain ? sizeof(T) : 1);
	if (Archive.IsLoading())
		Elements.SetNum(0);
	if constexpr (bPlain)
	{
		Elements.SetNum(Count);
		Archive.Serialize(Elements.GetData(), Count * static_cast<int64>(sizeof(T)));
	}
	for (int32 Index = 0; !bPlain && Index < Count && !Archive.IsError(); ++Index)
		Archive << (Archive.IsLoading() ? Elements.AddDefaulted_GetRef() : Elements[Index]);
	if (Archive.IsLoading() && Archive.IsError())
		Elements.SetNum(0);
	return Archive;
}

/** Sets and maps are a count with their elements. */
template <typename Container>
FArchive& SerializeTable(FArchive& Archive, Container& Elements)
{
	int32 Count = Archive.SerializeCount(Elements.Num());
	if (Archive.IsSaving())
	{
		for (auto& Element : Elements)
			Archive << Element;
		return Archive;
	}
	Elements.Empty();
	for (; Count > 0; --Count)
	{
		typename Container::ElementType Element{};
		Archive << Element;
		if (Archive.IsError())
		{
			Elements.Empty();
			break;
		}
		if constexpr (requires { Element.Key; })
			Elements.Add(Element.Key, MoveTemp(Element.Value));
		else
			Elements.Add(Element);
	}
	return Archive;
}
template <typename KeyType, typename ValueType>
FArchive& operator<<(FArchive& Archive, TMap<KeyType, ValueType>& Map)
{
	return SerializeTable(Archive, Map);
}
template <typename T>
FArchive& operator<<(FArchive& Archive, TSet<T>& Set)
{
	return SerializeTable(Archive, Set);
}
