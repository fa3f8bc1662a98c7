using System.IO.Compression;
using Kernova.AWS.S3;
using Mirel.Tests.Ui;

namespace Mirel.Tests.Services;

public sealed class SupportArchiveTests : IDisposable
{
    private readonly InterfaceUnderTest _interface = new();

    public void Dispose()
    {
        _interface.Dispose();
        SavedGames.Delete();
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_support_gets_the_save_with_or_without_a_list_of_files(bool isListClosed)
    {
        string archive = Path.Combine(Storage.DataFolder, "save"), list = Path.Combine(Storage.DataFolder, "_filesInfo");
        File.WriteAllText(Path.Combine(Storage.DataFolder, "save.db"), "all");
        if (isListClosed)
            Directory.CreateDirectory(list);

        var packing = new CompressSaveCommand(TypeSave.Support, archive);
        packing.Execute();
        Patience.Until(() => packing.Complete, () => _interface.Step());

        Assert.True(packing.Success);
        using (var packed = ZipFile.OpenRead(archive))
            Assert.Equal((true, !isListClosed), (packed.GetEntry("save.db") is not null, packed.GetEntry("_filesInfo") is not null));
        Assert.False(File.Exists(list));
        if (isListClosed)
            Directory.Delete(list);
    }
}
