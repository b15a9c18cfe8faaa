using Newtonsoft.Json;
using Q2X.RaceServer.Common;

namespace QVX.Race;

/// <summary>Cars described in one JSON file, by their asset names.</summary>
public static class CarsFile
{
    /// <exception cref="InvalidOperationException">The file holds no cars.</exception>
    /// <exception cref="InvalidDataException">A car can't be driven; the message names it and the field.</exception>
    public static Dictionary<string, FullCarDesc> Load(string path)
    {
        var cars = JsonConvert.DeserializeObject<Dictionary<string, FullCarDesc>>(File.ReadAllText(path))
            ?? throw new InvalidOperationException("Cars config file is absent or cant be serialized.");
        foreach (var (name, car) in cars)
        {
            try
            {
                car.CarDesc.Validate();
            }
            catch (InvalidDataException e)
            {
                throw new InvalidDataException($"{path}, {name}: {e.Message}", e);
            }
        }
        return cars;
    }
}
