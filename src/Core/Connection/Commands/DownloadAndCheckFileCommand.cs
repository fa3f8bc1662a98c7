using Kernova.Connection.Http;
using Kernova.Utils.Cryptography;
using Kernova.Utils.Files;

namespace Kernova.Commands;

/// <summary>Fetches a file unless it lies on the disk with the right checksum already. A wrong one is never stored.</summary>
public sealed class DownloadAndCheckFileCommand : DownloadFileCommand
{
    private readonly string _md5;

    /// <param name="md5">In lower case.</param>
    public DownloadAndCheckFileCommand(string url, string md5, string path) : base(url, path)
    {
        _md5 = md5;
        priority = PriorityRequest.BackAutofixLoad;
    }

    protected override void ExecRequest()
    {
        if (FileFacade.IsFileExists(FilePath) && new FileInfo(FilePath).Length > 0 && FileFacade.IsFileMD5Equals(FilePath, _md5))
            NotifySuccess();
        else
            base.ExecRequest();
    }

    protected override void ProcessLoadedBytes(IResponse response)
    {
        string md5 = UnicalIdProvider.GetMD5(response.Data);
        if (response.Data.Length == 0)
            SetError(ErrorCodes.PARSE_ERROR, "Size of file is 0 bytes");
        else if (md5 != _md5)
            SetError(ErrorCodes.PARSE_ERROR, $"Md5 does not match referenceMD5 = {_md5} fileMD5 = {md5} data.Length = {response.Data.Length}");
        else
            base.ProcessLoadedBytes(response);
    }
}
