#include "CertificateFile.h"

#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"

FString PrepareCertificateFile()
{
	const TCHAR* const Name = TEXT("kelpca.pem");
	const FString File = FPaths::ProjectSavedDir() / Name;
	std::string Shipped;
	if (!FPaths::FileExists(File) && FFileHelper::LoadFileToUtf8(Shipped, *(FPaths::ProjectConfigDir() / Name)))
		FFileHelper::SaveUtf8ToFile(Shipped, *File);
	return File;
}
