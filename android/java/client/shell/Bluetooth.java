package client.shell;

import android.app.Activity;
import android.app.AlertDialog;
import android.bluetooth.BluetoothAdapter;
import android.bluetooth.BluetoothDevice;
import android.bluetooth.BluetoothGatt;
import android.bluetooth.BluetoothGattCallback;
import android.bluetooth.BluetoothGattCharacteristic;
import android.bluetooth.BluetoothGattService;
import android.bluetooth.BluetoothProfile;
import android.bluetooth.le.BluetoothLeScanner;
import android.bluetooth.le.ScanCallback;
import android.bluetooth.le.ScanResult;
import android.bluetooth.le.ScanSettings;
import android.content.Context;
import android.content.Intent;
import android.content.SharedPreferences;
import android.location.LocationManager;
import android.os.Build;
import android.provider.Settings;
import android.widget.ArrayAdapter;
import java.util.ArrayList;
import java.util.List;
import java.util.function.Consumer;
import org.json.JSONArray;
import org.json.JSONException;
import org.json.JSONObject;

/** Does what shell.js asks of printers, one thing after the other. Nothing is the answer to what could not be done. */
class Bluetooth extends BluetoothGattCallback {
  private static final int LONGEST_VALUE = 512;

  private final Activity window;
  private final Runnable tellGone;
  private final BluetoothAdapter adapter = BluetoothAdapter.getDefaultAdapter();
  /** Each device that the user has chosen once, as text under its address. */
  private final SharedPreferences known;
  private BluetoothGatt device;
  /** What the connected device can be written to by; the page names them by their places. */
  private final List<BluetoothGattCharacteristic> ports = new ArrayList<>();
  private Consumer<Object> waiting;

  Bluetooth(Activity window, Runnable tellGone) {
    this.window = window;
    this.tellGone = tellGone;
    known = window.getSharedPreferences("printers", Context.MODE_PRIVATE);
  }

  void take(JSONArray call, Consumer<Object> answer) throws JSONException {
    switch (call.getString(1)) {
      case "available":
        answer.accept(isOn());
        break;
      case "devices":
        answer.accept(new JSONArray(known.getAll().values().toString()));
        break;
      case "choose":
        choose(call.getJSONArray(2), answer);
        break;
      case "connect":
        disconnect();
        begin(answer, connect(call.getString(2)));
        break;
      case "disconnect":
        disconnect();
        answer.accept(true);
        break;
      case "services":
        begin(answer, waiting == null && device != null && device.discoverServices());
        break;
      case "write":
        begin(answer, waiting == null && device != null && write(call.getInt(2), call.getJSONArray(3)));
        break;
      default:
        answer.accept(null);
    }
  }

  private boolean isOn() {
    return adapter != null && adapter.isEnabled();
  }

  /** The device answers later what has begun. */
  private void begin(Consumer<Object> answer, boolean begun) {
    if (begun) waiting = answer;
    else answer.accept(null);
  }

  private void answerWaiting(Object result) {
    Consumer<Object> answer = waiting;
    waiting = null;
    if (answer != null) answer.accept(result);
  }

  private void choose(JSONArray services, Consumer<Object> answer) {
    if (!isOn()) {
      answer.accept(null);
      return;
    }
    BluetoothLeScanner scanner = adapter.getBluetoothLeScanner();
    List<BluetoothDevice> found = new ArrayList<>();
    ArrayAdapter<String> names = new ArrayAdapter<>(window, android.R.layout.simple_list_item_1);
    ScanCallback search = new ScanCallback() {
      @Override
      public void onScanResult(int type, ScanResult result) {
        BluetoothDevice device = result.getDevice();
        if (device.getName() == null || found.contains(device)) return;
        found.add(device);
        names.add(device.getName());
      }
    };
    JSONObject[] chosen = {null};
    new AlertDialog.Builder(window)
      .setTitle("附近的蓝牙设备")
      .setAdapter(names, (dialog, place) -> chosen[0] = remember(found.get(place), services))
      .setNegativeButton("取消", null)
      .setOnDismissListener(dialog -> {
        if (isOn()) scanner.stopScan(search);
        answer.accept(chosen[0]);
      })
      .show();
    scanner.startScan(null, new ScanSettings.Builder().setScanMode(ScanSettings.SCAN_MODE_LOW_LATENCY).build(), search);
    if (needsLocation()) offerLocation();
  }

  /** Before Android 12 a search finds nothing while the phone's location is off. */
  private boolean needsLocation() {
    LocationManager location = window.getSystemService(LocationManager.class);
    return Build.VERSION.SDK_INT < 31
      && !location.isProviderEnabled(LocationManager.GPS_PROVIDER)
      && !location.isProviderEnabled(LocationManager.NETWORK_PROVIDER);
  }

  /** The search goes on below, and finds the devices as soon as it is on. */
  private void offerLocation() {
    new AlertDialog.Builder(window)
      .setTitle("提示")
      .setMessage("为更有效调用蓝牙打印机，请打开定位服务功能")
      .setPositiveButton("确定", (dialog, button) -> {
        if (needsLocation()) window.startActivity(new Intent(Settings.ACTION_LOCATION_SOURCE_SETTINGS));
      })
      .show();
  }

  private JSONObject remember(BluetoothDevice device, JSONArray services) {
    JSONObject entry = object("id", device.getAddress(), "name", device.getName(), "services", services);
    known.edit().putString(device.getAddress(), entry.toString()).apply();
    return entry;
  }

  private boolean connect(String address) {
    if (!isOn() || !known.contains(address)) return false;
    device = adapter.getRemoteDevice(address).connectGatt(window, false, this, BluetoothDevice.TRANSPORT_LE);
    return device != null;
  }

  void disconnect() {
    if (device != null) {
      device.disconnect();
      device.close();
    }
    device = null;
    ports.clear();
    answerWaiting(null);
  }

  private boolean write(int place, JSONArray numbers) throws JSONException {
    if (place < 0 || place >= ports.size() || numbers.length() > LONGEST_VALUE) return false;
    byte[] bytes = new byte[numbers.length()];
    for (int each = 0; each < bytes.length; each++) bytes[each] = (byte) numbers.getInt(each);
    ports.get(place).setValue(bytes);
    return device.writeCharacteristic(ports.get(place));
  }

  /** The device's answers come on a thread of their own, and late ones of a closed connection too. */
  private void hear(BluetoothGatt from, Runnable answer) {
    window.runOnUiThread(() -> {
      if (from == device) answer.run();
    });
  }

  @Override
  public void onConnectionStateChange(BluetoothGatt from, int status, int state) {
    hear(from, () -> {
      if (state == BluetoothProfile.STATE_CONNECTED) {
        answerWaiting(true);
      } else {
        tellGone.run();
        disconnect();
      }
    });
  }

  @Override
  public void onServicesDiscovered(BluetoothGatt from, int status) {
    hear(from, () -> answerWaiting(status == BluetoothGatt.GATT_SUCCESS ? listServices() : null));
  }

  private JSONArray listServices() {
    ports.clear();
    JSONArray services = new JSONArray();
    for (BluetoothGattService service : device.getServices()) {
      JSONArray own = new JSONArray();
      for (BluetoothGattCharacteristic port : service.getCharacteristics()) {
        own.put(object("id", ports.size(), "properties", port.getProperties()));
        ports.add(port);
      }
      services.put(object("id", service.getUuid().toString(), "ports", own));
    }
    return services;
  }

  @Override
  public void onCharacteristicWrite(BluetoothGatt from, BluetoothGattCharacteristic port, int status) {
    hear(from, () -> answerWaiting(status == BluetoothGatt.GATT_SUCCESS ? true : null));
  }

  private static JSONObject object(Object... namesAndValues) {
    JSONObject made = new JSONObject();
    try {
      for (int place = 0; place < namesAndValues.length; place += 2) {
        made.put((String) namesAndValues[place], namesAndValues[place + 1]);
      }
    } catch (JSONException reason) {
      throw new IllegalArgumentException(reason);
    }
    return made;
  }
}
