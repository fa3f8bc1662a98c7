using System.IO.Compression;
using Kernova.AWS.S3;
using Mirel.Tests.Ui;

namespace Mirel.Tests.Services;

public class SupportArchiveTests
{
    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_support_gets_the_save_with_or_without_a_list_of_files(bool isListClosed)
    {
        using var game = new InterfaceUnderTest();
        string archive = Path.Combine(Storage.DataFolder, "save"), list = Path.Combine(Storage.DataFolder, "_filesInfo");
        File.WriteAllText(Path.Combine(Storage.DataFolder, "save.db"), "all");
        if (isListClosed)
            Directory.CreateDirectory(list);

        var packing = new CompressSaveCommand(TypeSave.Support, archive);
        packing.Execute();
        Patience.Until(() => packing.Complete, () => game.Step());

        Assert.True(packing.Success);
        using (var packed = ZipFile.OpenRead(archive))
            Assert.Equal((true, !isListClosed), (packed.GetEntry("save.db") is not null, packed.GetEntry("_filesInfo") is not null));
        Assert.False(File.Exists(list));
        Directory.Delete(Storage.DataFolder, recursive: true);
    }
}
