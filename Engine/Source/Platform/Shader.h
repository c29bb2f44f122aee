#pragma once

#include "Core/Color.h"
#include "Core/CoreTypes.h"

/** A program that the card runs for every vertex and every pixel. Faults in its text end up in the log. */
class FShader : FNoncopyable
{
public:
	/** Both texts begin with the common one, and that with the options. */
	FShader(const char* Common, const char* Vertices, const char* Pixels, const char* Options = "");
	/** False where the driver refused it. */
	bool IsGood() const { return bGood; }

	void Use() const;
	/** For the program in use. */
	void Set(const char* Name, int32 Value) const;
	void Set(const char* Name, float X, float Y = 0.0f, float Z = 0.0f, float W = 0.0f) const;
	/** Where the program finds the numbers of a block. */
	void SetBlock(const char* Name, uint32 Place) const;

private:
	uint32 Program;
	bool bGood = false;
};
