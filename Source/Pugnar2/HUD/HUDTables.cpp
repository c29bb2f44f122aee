/*
 * Reads the HUD's layouts, atlases, resources and text icons from tab-separated text files and
 * keeps them in static storage. Each getter fetches its rows through ReadTable and turns cells
 * into fields by their position, so the order of columns in the files is fixed by this code. A
 * table is read at its first use and not again, so later changes to a file don't show until the
 * program restarts.
 */
#include "HUD/HUDTables.h"

#include "Core/Files/FileHelper.h"
#include "Core/Log.h"
#include "Object/AssetFiles.h"

DEFINE_LOG_CATEGORY_STATIC(LogHUDTables, Log, All);

namespace
{
/** The cells of every line that isn't a comment. */
TArray<TArray<FString>> ReadTable(const FString& Name, const TCHAR* Kind)
{
	TArray<TArray<FString>> Rows;
	const FAssetFile* File = FAssetFiles::Find(TEXT("/Game/HUD") / Name)
								 .FindByPredicate([Kind](const FAssetFile& Found) { return Found.Kind == Kind; });
	TArray<FString> Lines;
	// A missing or unreadable file is logged and yields no rows, so callers get an empty table
	// rather than a failure.
	if (!File || !FFileHelper::LoadFileToStringArray(Lines, *File->File))
		PG_LOG(LogHUDTables, Error, TEXT("The content has no HUD/%s.%s."), *Name, Kind);
	for (const FString& Line : Lines)
	{
		if (!Line.IsEmpty() && !Line.StartsWith(TEXT("//")))
			Line.ParseIntoArray(Rows.AddDefaulted_GetRef(), TEXT("\t"), false);
	}
	return Rows;
}

float ToFloat(const FString& Text)
{
	return FCString::Atof(*Text);
}

/** Name, kind, X, Y, width and height, then what the kind needs: "IT_arrow flipx", "center middle", "3". */
FHUDTables::FArea ReadArea(const TArray<FString>& Cells)
{
	FHUDTables::FArea Area;
	FLayoutData& Design = Area.Design;
	Design.Name = FName(Cells[0]);
	Design.Position = {ToFloat(Cells[2]), ToFloat(Cells[3])};
	Design.Size = {ToFloat(Cells[4]), ToFloat(Cells[5])};

	const FString& Kind = Cells[1];
	TArray<FString> Details;
	// The seventh cell is split at spaces: "IT_arrow flipx" becomes a picture's name and one flag.
	// Sets, images and texts all read at least its first word, and texts the second too, so their
	// lines must have it.
	if (Cells.Num() > 6)
		Cells[6].ParseIntoArray(Details, TEXT(" "));
	if (Kind == TEXT("set"))
	{
		Design.Type = LT_LayerSet;
		Design.ChildCount = FCString::Atoi(*Details[0]);
	}
	else if (Kind == TEXT("image"))
	{
		Design.Type = LT_Image;
		// A dash stands for an image without a picture, which keeps the first word's place free
		// for flags behind it.
		Area.Image = Details[0] == TEXT("-") ? FString() : Details[0];
		Design.bFlipX = Details.Contains(TEXT("flipx"));
		Design.bFlipY = Details.Contains(TEXT("flipy"));
	}
	else if (Kind == TEXT("text"))
	{
		Design.Type = LT_Text;
		// Words other than "left" and "center" mean right, and below, other than "top" and
		// "middle" mean bottom.
		Design.HorizontalAlignment = Details[0] == TEXT("left") ? HA_Left
			: Details[0] == TEXT("center")						? HA_Center
																: HA_Right;
		Design.VerticalAlignment = Details[1] == TEXT("top") ? VA_Top
			: Details[1] == TEXT("middle")					 ? VA_Middle
															 : VA_Bottom;
	}
	return Area;
}
}

const TArray<FHUDTables::FArea>& FHUDTables::GetLayout(const FName& Name)
{
	static TMap<FName, TArray<FArea>> Layouts;
	if (const TArray<FArea>* Known = Layouts.Find(Name))
		return *Known;
	// The entry is added before reading, so a layout whose file is missing is remembered as empty
	// and its error is logged only once.
	TArray<FArea>& Areas = Layouts.Add(Name);
	for (const TArray<FString>& Cells : ReadTable(TEXT("Layouts") / Name.ToString(), TEXT("layout")))
		Areas.Add(ReadArea(Cells));
	return Areas;
}

const TArray<FHUDTables::FAtlasItem>& FHUDTables::GetAtlas(const FName& Name)
{
	// One file holds the items of all atlases; the first column says which atlas a line belongs
	// to, and lines of the same atlas keep their order.
	static const TMap<FName, TArray<FAtlasItem>> Atlases = []
	{
		TMap<FName, TArray<FAtlasItem>> Read;
		for (const TArray<FString>& Cells : ReadTable(TEXT("Atlases"), TEXT("table")))
			Read.FindOrAdd(FName(Cells[0]))
				.Add({Cells[1], ToFloat(Cells[2]), ToFloat(Cells[3]), ToFloat(Cells[4]), ToFloat(Cells[5])});
		return Read;
	}();
	// Gives an unknown name something lasting to refer to, as the function returns a reference.
	static const TArray<FAtlasItem> None;
	const TArray<FAtlasItem>* Items = Atlases.Find(Name);
	return Items ? *Items : None;
}

const TArray<FHUDTables::FMenuAtlas>& FHUDTables::GetMenuAtlases()
{
	static const TArray<FMenuAtlas> Atlases = []
	{
		TArray<FMenuAtlas> Read;
		// The same file name as in GetAtlas, but another kind: this is the list of atlases, not of
		// their items.
		for (const TArray<FString>& Cells : ReadTable(TEXT("Atlases"), TEXT("list")))
			Read.Add({FName(Cells[0]), Cells[1], Cells[2]});
		return Read;
	}();
	return Atlases;
}

const TArray<FHUDTables::FResource>& FHUDTables::GetResources()
{
	static const TArray<FResource> Resources = []
	{
		TArray<FResource> Read;
		for (const TArray<FString>& Cells : ReadTable(TEXT("Interface"), TEXT("table")))
			Read.Add({Cells[0], FName(Cells[1]), FName(Cells[2])});
		return Read;
	}();
	return Resources;
}

const TArray<FHUDTables::FTextIcon>& FHUDTables::GetTextIcons()
{
	static const TArray<FTextIcon> Icons = []
	{
		TArray<FTextIcon> Read;
		for (const TArray<FString>& Cells : ReadTable(TEXT("Icons"), TEXT("table")))
			Read.Add({Cells[0], Cells[1], ToFloat(Cells[2]), ToFloat(Cells[3])});
		return Read;
	}();
	return Icons;
}
