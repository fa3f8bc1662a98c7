using Amazon;
using Amazon.Runtime;
using Amazon.S3;
using Amazon.S3.Model;

namespace Kernova.AWS.S3;

/// <summary>A file in the cloud.</summary>
public sealed record S3ObjectVO(string Key, DateTime? LastModified, long? Size);

/// <summary>The player's files in the cloud. Handlers are called on the main thread.</summary>
public interface IS3Client
{
    /// <param name="handler">Gets the error, or null.</param>
    void PostObject(string key, Stream stream, Action<Exception?> handler);

    void GetObject(string key, Action<Exception?, byte[]?> handler);

    /// <param name="handler">Gets what was found until the error.</param>
    void ListObjects(string prefix, Action<Exception?, List<S3ObjectVO>> handler);
}

public sealed class AwsS3Client(S3Settings settings, AwsServices services, ExceptionHandler exceptions) : IS3Client, IInitializableClient
{
    private Lazy<AmazonS3Client>? _client;

    private AmazonS3Client Client => _client?.Value ?? throw new InvalidOperationException("There is no cloud");

    /// <summary>It takes a moment to make, so it is made when it is first needed.</summary>
    public void Init(AWSCredentials credentials) => _client = new(() => new AmazonS3Client(credentials, CreateConfig()));

    public void PostObject(string key, Stream stream, Action<Exception?> handler) => Run(
        async () =>
        {
            await Client.PutObjectAsync(new PutObjectRequest
            {
                BucketName = settings.BucketName,
                Key = key,
                InputStream = stream,
                CannedACL = S3CannedACL.Private,
                // Not every server understands the other form, and some store it as it comes.
                UseChunkEncoding = false,
            });
            return true;
        },
        (error, _) => handler(error));

    public void GetObject(string key, Action<Exception?, byte[]?> handler) => Run(
        async () =>
        {
            using var answer = await Client.GetObjectAsync(settings.BucketName, key);
            var bytes = new MemoryStream();
            await answer.ResponseStream.CopyToAsync(bytes);
            return bytes.ToArray();
        },
        handler);

    public void ListObjects(string prefix, Action<Exception?, List<S3ObjectVO>> handler)
    {
        var found = new List<S3ObjectVO>();
        Run(
            async () =>
            {
                ListObjectsResponse page;
                string? marker = null;
                do
                {
                    page = await Client.ListObjectsAsync(new ListObjectsRequest { BucketName = settings.BucketName, Prefix = prefix, Marker = marker });
                    found.AddRange((page.S3Objects ?? []).Select(static file => new S3ObjectVO(file.Key, file.LastModified, file.Size)));
                    marker = page.NextMarker;
                }
                while (!string.IsNullOrEmpty(marker));
                return found;
            },
            (error, _) => handler(error, found));
    }

    private AmazonS3Config CreateConfig()
    {
        var config = new AmazonS3Config
        {
            Timeout = TimeSpan.FromSeconds(30),
            MaxErrorRetry = 1,
            RequestChecksumCalculation = RequestChecksumCalculation.WHEN_REQUIRED,
            ResponseChecksumValidation = ResponseChecksumValidation.WHEN_REQUIRED,
        };
        if (services.HasOwnServer)
            (config.ServiceURL, config.ForcePathStyle, config.AuthenticationRegion) = (services.GetAddress("s3", AwsServices.FilesRegion), true, AwsServices.FilesRegion);
        else
            config.RegionEndpoint = RegionEndpoint.GetBySystemName(AwsServices.FilesRegion);
        return config;
    }

    private void Run<T>(Func<Task<T>> work, Action<Exception?, T?> handler) => CloudWork.Run(work, exceptions, handler);
}

/// <summary>Lets the cloud's clients work elsewhere and tells the main thread how it went.</summary>
internal static class CloudWork
{
    public static void Run<T>(Func<Task<T>> work, ExceptionHandler exceptions, Action<Exception?, T?> handler) => Task.Run(async () =>
    {
        T? result = default;
        Exception? error = null;
        try
        {
            result = await work();
        }
        catch (Exception e)
        {
            error = e;
        }
        Loom.QueueOnMainThread(() =>
        {
            exceptions.Handle(error);
            handler(error, result);
        });
    });
}
