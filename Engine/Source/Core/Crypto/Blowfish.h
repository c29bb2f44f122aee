#pragma once

#include "Core/Array.h"

#include <array>

/** Blowfish in CBC mode, padded to blocks of 8 bytes by 1 to 8 bytes that hold their number. */
class FBlowfish
{
public:
	using FKey = std::array<uint8, 16>;
	using FVector = std::array<uint8, 8>;

	FBlowfish(const FKey& InKey, const FVector& InVector) : Key(InKey), Vector(InVector) {}

	/** Both fail without touching the target: damaged data, or a machine without the cipher. */
	bool Encrypt(const TArray<uint8>& In, TArray<uint8>& Out) const { return Run(In, Out, true); }
	bool Decrypt(const TArray<uint8>& In, TArray<uint8>& Out) const { return Run(In, Out, false); }

private:
	FKey Key;
	FVector Vector;

	bool Run(const TArray<uint8>& In, TArray<uint8>& Out, bool bEncrypt) const;
};
