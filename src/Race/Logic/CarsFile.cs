using Newtonsoft.Json;
using Q2X.RaceServer.Common;

namespace QVX.Race;

/// <summary>Loads car descriptions from JSON, by asset name.</summary>
public static class CarsFile
{
    /// <param name="path">One file for all cars, or a folder with a file for each.</param>
    /// <exception cref="InvalidOperationException">The file holds no cars.</exception>
    /// <exception cref="InvalidDataException">A car can't be driven; the message names it and the field.</exception>
    public static Dictionary<string, FullCarDesc> Load(string path)
    {
        var cars = Directory.Exists(path)
            ? Directory.GetFiles(path, "*.json").ToDictionary(file => Path.GetFileNameWithoutExtension(file), Read<FullCarDesc>)
            : Read<Dictionary<string, FullCarDesc>>(path);
        foreach (var (name, car) in cars)
        {
            try
            {
                (car ?? throw new InvalidDataException("The description is missing.")).Validate();
            }
            catch (InvalidDataException e)
            {
                throw new InvalidDataException($"{path}, {name}: {e.Message}", e);
            }
        }
        return cars;
    }

    private static T Read<T>(string path) => JsonConvert.DeserializeObject<T>(File.ReadAllText(path))
        ?? throw new InvalidOperationException("Cars config file is absent or cant be serialized.");
}
