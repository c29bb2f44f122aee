/*
 * Merges the lists of both JSON files into one map by uid. A file that doesn't load is skipped,
 * and a repeated uid keeps the last thing read.
 */
#include "Catalogue.h"

#include "Core/Json/JsonFile.h"

FCatalogue::FCatalogue(const FString& Folder)
{
	for (const TCHAR* File : {TEXT("Looks.json"), TEXT("Clothes.json")})
	{
		const TSharedPtr<FJsonObject> Lists = LoadJsonFile(Folder / File);
		if (!Lists)
			continue;
		for (const auto& List : Lists->Values)
		{
			for (const TSharedPtr<FJsonValue>& Thing : List.Value->AsArray())
			{
				const FString Name = Thing->AsObject()->GetStringField(TEXT("uid"));
				if (!Name.IsEmpty())
					Things.Add(Name, Thing->AsObject());
			}
		}
	}
}
