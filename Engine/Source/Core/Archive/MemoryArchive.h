#pragma once

#include "Core/Archive/Archive.h"

/** Reads from bytes that have to outlive it. */
class FMemoryReader : public FArchive
{
public:
	explicit FMemoryReader(const TArray<uint8>& InBytes) : FArchive(true), Bytes(InBytes) {}

	void Serialize(void* Data, int64 Length) override;
	int64 Tell() const override { return Place; }
	void Seek(int64 InPlace) override;
	int64 TotalSize() const override { return Bytes.Num(); }

private:
	const TArray<uint8>& Bytes;
	int64 Place = 0;
};

/** Writes into bytes, which grow as needed. */
class FMemoryWriter : public FArchive
{
public:
	explicit FMemoryWriter(TArray<uint8>& InBytes) : FArchive(false), Bytes(InBytes) {}

	void Serialize(void* Data, int64 Length) override;
	int64 Tell() const override { return Place; }
	void Seek(int64 InPlace) override;
	int64 TotalSize() const override { return Bytes.Num(); }

private:
	TArray<uint8>& Bytes;
	int64 Place = 0;
};

/** A writer that holds its bytes itself. */
class FBufferArchive : public TArray<uint8>, public FMemoryWriter
{
public:
	FBufferArchive() : FMemoryWriter(static_cast<TArray<uint8>&>(*this)) {}
};
