#include "Server/IncomingLimits.h"

FString IncomingLimits::CleanName(const FString& Name, int32 MostLetters)
{
	constexpr int32 MostLettersWithMarkup = 300;
	const FString Read = Name.Left(MostLettersWithMarkup);
	FString Clean;
	for (int32 Place = 0; Place < Read.Len() && Clean.Len() < MostLetters; ++Place)
	{
		const TCHAR Char = Read[Place];
		const int32 TagEnd = Char == '<' ? Read.Mid(Place).Find(TEXT(">")) : INDEX_NONE;
		if (TagEnd != INDEX_NONE)
			Place += TagEnd;
		else if (Char >= ' ' && Char != '<' && Char != '>')
			Clean += Char;
	}
	return Clean.TrimStartAndEnd();
}
